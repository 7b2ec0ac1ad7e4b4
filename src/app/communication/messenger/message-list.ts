import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { ChatMessage } from './conversation-messages';
import { MessageBubbles } from './message-bubbles';

/** Messages are drawn in portions, from the newest up: a conversation may hold thousands. */
const PORTION = 5;
/** Portions that fill a tall screen. */
const FIRST_PORTIONS = 5;

/** The messages of a conversation. It stays at its end unless somebody scrolls up. */
@Component({
  selector: 'app-message-list',
  imports: [MessageBubbles],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- Stands below them. -->
    <ng-content />
    <div role="log">
      <div #top></div>
      @for (portion of shown(); track portion.position) {
        <app-message-bubbles
          [messages]="portion.messages"
          [before]="portion.before"
          [own]="own()"
          [minute]="$index + 3 > $count ? minute() : 0"
        />
      }
    </div>
  `,
  styles: `
    /* Turned over, it keeps its distance to the end: whatever comes above, and when the keyboard takes its room. */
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
  /** The partner whose bubbles stand on the right. */
  readonly own = input<number>();

  /** How long ago the last ones were written changes while one looks at them. */
  protected readonly minute = signal(0);
  private readonly top = viewChild.required<ElementRef<HTMLElement>>('top');

  /** What has not changed stays the same, so that it is not drawn again. */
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
  /** The first portion that is drawn. */
  private readonly first = linkedSignal<number, number>({
    source: () => this.portions().length,
    computation: (count, previous) => {
      const first = Math.max(0, count - FIRST_PORTIONS);
      // Many at once are a conversation that has just been read.
      return previous && count - previous.source < FIRST_PORTIONS ? Math.min(previous.value, first) : first;
    },
  });
  protected readonly shown = computed(() => this.portions().slice(this.first()));

  constructor() {
    const timer = setInterval(() => this.minute.update((minute) => minute + 1), 60_000);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
    effect((onCleanup) => {
      if (!this.first()) return;
      // Each time it tells first whether the top is nearly in sight.
      const observer = new IntersectionObserver(
        (changes) => {
          if (changes.at(-1)!.isIntersecting) this.first.update((first) => first - 1);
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
