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
  output,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent, interval, map, merge } from 'rxjs';
import { LocalUser } from '../../core/database/local-user';
import { ListEnd } from '../../shared/loading/list-end';
import { ChatMessage, OlderMessages } from './conversation-messages';
import { MessageBubbles } from './message-bubbles';

/** The messages of a conversation, scrolled to the end until the user scrolls up. */
@Component({
  selector: 'app-message-list',
  imports: [IonButton, ListEnd, MessageBubbles, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- Below the messages, as the column is reversed. -->
    <ng-content />
    <!-- A live log would say each change of a time, and all older messages. app-message-news says what arrives. -->
    <div role="log" aria-live="off">
      <div class="older">
        @if (older() === 'failed') {
          <p role="alert">{{ 'COMUN_LOADING_DATA_ERROR' | translate }}</p>
          <ion-button fill="clear" size="small" (click)="olderNeeded.emit()">{{
            'COMUN_BTN_RELOAD' | translate
          }}</ion-button>
        } @else if (older() !== 'none') {
          <app-list-end class="above" [busy]="older() === 'loading'" (reached)="olderNeeded.emit()" />
        }
      </div>
      <app-message-bubbles
        [messages]="messages()"
        [user]="user()"
        [withAuthors]="withAuthors()"
        [today]="today()"
        [minute]="minute()"
      />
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
      /* When older messages load, scroll anchoring would show the first of them instead of the text that the user reads. */
      overflow-anchor: none;
    }

    /* Always has the same height: a list that shrinks or grows would move the text at its top. */
    .older {
      min-height: max(80px, 5.6rem);
      color: var(--app-muted);
      font-size: 0.875rem;
      text-align: center;
    }

    p {
      margin: 0;
      padding: 12px 16px 0;
    }

    [role='log'] {
      padding-bottom: 12px;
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

  constructor() {
    const injector = inject(Injector);
    let shown: readonly ChatMessage[] = [];
    effect(() => {
      const messages = this.messages();
      const added = messages.length - shown.length;
      const areOlder = added > 0 && messages.findIndex(({ id }) => id === shown.at(0)?.id) === added;
      shown = messages;
      // Older messages move nothing. Measuring the list after such a load would make it jump under a moving finger.
      if (areOlder) return;
      // New messages push the others up. Unless the user is at the end, this keeps the text in place. The touch of a thumb
      // moves the list a little.
      if (this.host.scrollTop > -50) return;
      // This effect runs before the new messages are rendered.
      const edge = this.host.getBoundingClientRect().top;
      const bubbles = [...this.host.querySelectorAll('.bubble')];
      const read = bubbles.find((bubble) => bubble.getBoundingClientRect().bottom > edge);
      if (!read) return;
      const { top } = read.getBoundingClientRect();
      afterNextRender(
        () => {
          const shift = read.isConnected ? read.getBoundingClientRect().top - top : 0;
          // Setting the position could stop a scroll that is still moving.
          if (shift) this.host.scrollTop += shift;
        },
        { injector },
      );
    });
  }

  scrollToBottom(): void {
    this.host.scrollTop = 0;
  }
}
