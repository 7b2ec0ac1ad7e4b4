import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { dayjs } from '../../core/language/dates';
import { removeHTMLInfo } from '../common/message-text';
import { ChatMessage, WrittenMessage } from './conversation-messages';

/** Bubbles are drawn in portions, from the newest up: a conversation may hold thousands. */
const PORTION = 30;

/** What never changes of a message is worked out once. */
const known = new WeakMap<ChatMessage, { text: string; time?: dayjs.Dayjs; day: string }>();

function describe(message: ChatMessage) {
  const time = message.date ? dayjs.utc(message.date).local() : undefined;
  const facts = known.get(message) ?? {
    text: removeHTMLInfo(message.body),
    time,
    day: time?.format('YYYY-MM-DD') ?? '',
  };
  known.set(message, facts);
  return facts;
}

function nameDay(day: dayjs.Dayjs): string {
  const lang = dayjs.locale();
  const now = dayjs();
  const daysAgo = now.startOf('day').diff(day.startOf('day'), 'day');
  if (daysAgo < 2) return new Intl.RelativeTimeFormat(lang, { numeric: 'auto' }).format(-daysAgo, 'day');
  const year = day.isSame(now, 'year') ? undefined : 'numeric';
  return new Intl.DateTimeFormat(lang, { day: 'numeric', month: 'long', year }).format(day.toDate());
}

/** The bubbles of a conversation, each day under its name. It stays at its end unless somebody scrolls up. */
@Component({
  selector: 'app-message-list',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './message-list.html',
  styleUrl: './message-list.css',
})
export class MessageList {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly messages = input.required<readonly ChatMessage[]>();
  /** The partner whose bubbles stand on the right. */
  readonly own = input<number>();

  private readonly drawn = signal(PORTION);
  /** How long ago a message was written changes while one looks at it. */
  private readonly minutes = signal(0);
  private readonly top = viewChild.required<ElementRef<HTMLElement>>('top');

  protected readonly rows = computed(() => {
    this.minutes();
    let lastDay = '';
    let lastAuthor: number | undefined;
    return this.messages()
      .slice(-this.drawn())
      .map((message) => {
        const { text, time, day } = describe(message);
        const author = message.author_id ? message.author_id[0] : 0;
        const isNewDay = !!time && day !== lastDay;
        const row = {
          key: (message as Partial<WrittenMessage>).key ?? message.id,
          day: isNewDay && nameDay(time),
          isFirst: isNewDay || author !== lastAuthor,
          isOwn: author === this.own(),
          isPending: message.status === 'pending',
          text,
          when: time?.fromNow() ?? '',
        };
        lastDay = day || lastDay;
        lastAuthor = author;
        return row;
      });
  });

  constructor() {
    const timer = setInterval(() => this.minutes.update((minutes) => minutes + 1), 60_000);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
    effect((onCleanup) => {
      if (this.drawn() >= this.messages().length) return;
      // Each time it tells first whether the top is nearly in sight.
      const observer = new IntersectionObserver(
        (changes) => {
          if (changes.at(-1)!.isIntersecting) this.drawn.update((drawn) => drawn + PORTION);
        },
        { root: this.host, rootMargin: '1500px 0px 0px' },
      );
      observer.observe(this.top().nativeElement);
      onCleanup(() => observer.disconnect());
    });
  }

  scrollToBottom(): void {
    this.host.scrollTop = 0;
  }
}
