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
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, interval, map, merge } from 'rxjs';
import { ChatMessage } from './conversation-messages';
import { MessageBubbles } from './message-bubbles';

/** Messages per portion. Older portions are rendered only on scrolling up: a conversation may have thousands. */
const PORTION = 5;
/** Portions that fill a tall screen. */
const FIRST_PORTIONS = 5;

/** The messages of a conversation, scrolled to the end until the user scrolls up. */
@Component({
  selector: 'app-message-list',
  imports: [MessageBubbles],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- Below the messages, as the column is reversed. -->
    <ng-content />
    <div role="log">
      <div #top></div>
      @for (portion of shown(); track portion.position) {
        <app-message-bubbles
          [messages]="portion.messages"
          [before]="portion.before"
          [own]="own()"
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

    [role='log'] {
      padding: 8px 0 12px;
    }
  `,
})
export class MessageList {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly messages = input.required<readonly ChatMessage[]>();
  /** The partner whose messages are on the right. */
  readonly own = input<number>();
  /** Whether the names of the other authors are shown. */
  readonly withAuthors = input(false);

  /** The current time, updated every minute, and when the app becomes visible: a sleeping phone stops the timer. */
  protected readonly minute = toSignal(
    merge(interval(60_000), fromEvent(document, 'visibilitychange')).pipe(map(() => Date.now())),
    { initialValue: Date.now() },
  );
  protected readonly today = computed(() => new Date(this.minute()).setHours(0, 0, 0, 0));
  private readonly top = viewChild.required<ElementRef<HTMLElement>>('top');

  /** An unchanged portion stays the same object, so that it is not rendered again. */
  private readonly portions = linkedSignal<
    readonly ChatMessage[],
    { position: number; before?: ChatMessage; messages: readonly ChatMessage[] }[]
  >({
    source: this.messages,
    computation: (all, previous) =>
      Array.from({ length: Math.ceil(all.length / PORTION) }, (_, position) => {
        const start = position * PORTION;
        const portion = { position, before: all[start - 1], messages: all.slice(start, start + PORTION) };
        const known = previous?.value[position];
        const isSame =
          known?.before === portion.before &&
          known?.messages.length === portion.messages.length &&
          known.messages.every((message, index) => message === portion.messages[index]);
        return isSame ? known : portion;
      }),
  });
  /** Index of the first rendered portion. */
  private readonly first = linkedSignal<number, number>({
    source: () => this.portions().length,
    computation: (count, previous) => {
      const first = Math.max(0, count - FIRST_PORTIONS);
      // Many new portions mean that the conversation has just loaded.
      return previous && count - previous.source < FIRST_PORTIONS ? Math.min(previous.value, first) : first;
    },
  });
  protected readonly shown = computed(() => this.portions().slice(this.first()));

  constructor() {
    effect((onCleanup) => {
      if (!this.first()) return;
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
