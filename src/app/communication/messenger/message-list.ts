import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, interval, map, merge } from 'rxjs';
import { LocalUser } from '../../core/database/local-user';
import { ListEnd } from '../../shared/list-end';
import { LoadErrorBox } from '../../shared/load-error-box';
import { ChatMessage, OlderMessages } from './conversation-messages';
import { MessageBubbles } from './message-bubbles';

/** Messages per portion. Older portions are rendered only on scrolling up: a conversation may have thousands. */
const PORTION = 5;
/** Portions that fill a tall screen. */
const FIRST_PORTIONS = 5;

interface Portion {
  position: number;
  /** The message before this portion. */
  before?: ChatMessage;
  messages: readonly ChatMessage[];
}

/** The messages of a conversation, scrolled to the end until the user scrolls up. */
@Component({
  selector: 'app-message-list',
  imports: [ListEnd, LoadErrorBox, MessageBubbles],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- Below the messages, as the column is reversed. -->
    <ng-content />
    <div role="log">
      @if (first() < start() && older() !== 'none') {
        <div class="older">
          @if (older() === 'failed') {
            <app-load-error-box (reload)="olderNeeded.emit()" />
          } @else {
            <app-list-end class="above" [busy]="older() === 'loading'" (reached)="olderNeeded.emit()" />
          }
        </div>
      }
      <div #top></div>
      @for (portion of shown(); track portion.position) {
        <app-message-bubbles
          [messages]="portion.messages"
          [before]="portion.before"
          [user]="user()"
          [withAuthors]="withAuthors()"
          [today]="today()"
          [minute]="$index + 3 > $count ? minute() : 0"
        />
      }
    </div>
  `,
  styles: `
    /* A reversed column keeps its distance to the end when older messages load or the keyboard opens. */
    :host {
      display: flex;
      flex-direction: column-reverse;
      height: 100%;
      overflow: hidden auto;
      overscroll-behavior: contain;
    }

    /* A row that shrinks while its content changes would move the messages on an iPhone. */
    .older {
      min-height: 80px;
    }

    [role='log'] {
      padding: 8px 0 12px;
    }
  `,
})
export class MessageList {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly messages = input.required<readonly ChatMessage[]>();
  readonly older = input<OlderMessages>('none');
  /** The user, whose messages are on the right. */
  readonly user = input<LocalUser>();
  /** Whether the names of the other authors are shown. */
  readonly withAuthors = input(false);
  readonly olderNeeded = output<void>();

  /** The current time, updated every minute, and when the app becomes visible: a sleeping phone stops the timer. */
  protected readonly minute = toSignal(
    merge(interval(60_000), fromEvent(document, 'visibilitychange')).pipe(map(() => Date.now())),
    { initialValue: Date.now() },
  );
  protected readonly today = computed(() => new Date(this.minute()).setHours(0, 0, 0, 0));
  private readonly top = viewChild.required<ElementRef<HTMLElement>>('top');

  /** Id of the message with which the list began at first. */
  private readonly origin = linkedSignal<readonly ChatMessage[], number | undefined>({
    source: this.messages,
    computation: (all, previous) => previous?.value ?? all.at(0)?.id,
  });
  /**
   * Those of older messages that load later have negative positions. An unchanged portion stays the same object, so that
   * it is not rendered again.
   */
  private readonly portions = linkedSignal<readonly ChatMessage[], Portion[]>({
    source: this.messages,
    computation: (all, previous) => {
      const older = all.filter(({ id }) => id! < this.origin()!).length;
      const first = -Math.ceil(older / PORTION);
      const known = new Map(previous?.value.map((portion) => [portion.position, portion]));
      return Array.from({ length: Math.ceil((all.length - older) / PORTION) - first }, (_, index) => {
        const position = first + index;
        const start = older + position * PORTION;
        const messages = all.slice(Math.max(0, start), start + PORTION);
        const portion = { position, before: all[start - 1], messages };
        const before = known.get(position);
        const isSame =
          before?.before === portion.before &&
          before?.messages.length === portion.messages.length &&
          before.messages.every((message, index) => message === portion.messages[index]);
        return isSame ? before : portion;
      });
    },
  });
  protected readonly start = computed(() => this.portions().at(0)?.position ?? 0);
  /**
   * Position of the first rendered portion. Ends one before `start`, so that the next older messages appear in the same
   * moment in which the row above them goes: a list that shrinks moves the text that the user reads.
   */
  protected readonly first = linkedSignal<number, number>({
    source: () => this.portions().at(-1)?.position ?? -1,
    computation: (last, previous) => {
      const first = last + 1 - FIRST_PORTIONS;
      // Many new portions mean that the conversation has just loaded, unless the user is reading older messages.
      const isReading = this.host.scrollTop < 0;
      const keeps = previous && (isReading || last - previous.source < FIRST_PORTIONS);
      return keeps ? Math.min(previous.value, first) : first;
    },
  });
  protected readonly shown = computed(() => this.portions().filter(({ position }) => position >= this.first()));

  constructor() {
    effect((onCleanup) => {
      if (this.first() < this.start()) return;
      // A new observer reports at once whether the top is nearly visible.
      const observer = new IntersectionObserver(
        (changes) => {
          if (changes.at(-1)!.isIntersecting) this.first.update((first) => first - 1);
        },
        { root: this.host, rootMargin: '1500px 0px 0px' },
      );
      observer.observe(this.top().nativeElement);
      onCleanup(() => observer.disconnect());
    });
    const injector = inject(Injector);
    effect(() => {
      this.start();
      // Scroll anchoring would hold the first portion by its upper edge, where a heading may go when older messages load.
      // The reversed column keeps the text in place without it.
      this.host.style.overflowAnchor = 'none';
      const restore = () => {
        this.host.getBoundingClientRect();
        this.host.style.overflowAnchor = '';
      };
      afterNextRender(restore, { injector });
    });
    effect(() => {
      this.messages();
      // New messages push the others up. Browsers with scroll anchoring correct that, but iPhones have none.
      if (this.host.scrollTop >= 0 || getComputedStyle(this.host).overflowAnchor === 'auto') return;
      // This effect runs before the new messages are rendered, which may replace the element of the message.
      const edge = this.host.getBoundingClientRect().top;
      const read = this.getBubbles().find((bubble) => bubble.getBoundingClientRect().bottom > edge);
      if (!read) return;
      const { top } = read.getBoundingClientRect();
      const isSame = ({ dataset }: HTMLElement) => dataset['key'] === read.dataset['key'];
      afterNextRender(
        () => {
          const shift = (this.getBubbles().find(isSame)?.getBoundingClientRect().top ?? top) - top;
          // Setting the position could stop a scroll that is still moving.
          if (shift) this.host.scrollTop += shift;
        },
        { injector },
      );
    });
  }

  private getBubbles(): HTMLElement[] {
    return [...this.host.querySelectorAll<HTMLElement>('.bubble')];
  }

  scrollToBottom(): void {
    this.host.scrollTop = 0;
  }
}
