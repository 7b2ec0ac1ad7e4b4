/*
 * Lets the user write a comment and sends it through the function that the parent passes as
 * `send`. The text lives in a draft of the wall service, which the message field edits directly.
 * `submit` sends a snapshot of it, so the user can go on typing meanwhile. After a failure the
 * text stays, and the reason appears below the field and is scrolled into view.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LocalUser } from '../../core/database/local-user';
import { LoadingService } from '../../core/dialogs/loading-service';
import { MessageField } from './message-field';
import { PresenceAvatar } from './presence-avatar';
import { WallService } from './wall-service';

/** The field for a new comment. Only the text that was sent is removed from it. */
@Component({
  selector: 'app-wall-comment-box',
  imports: [MessageField, PresenceAvatar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-message-field
      [style.opacity]="isBusy() ? 0.6 : 1"
      [placeholder]="'WALL_COMMENT_PH' | translate"
      [text]="draft().text"
      (sent)="submit()"
    >
      <app-presence-avatar [image]="user().image" />
    </app-message-field>
    @if (failure(); as reason) {
      <p #shownFailure role="status">{{ reason }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    app-message-field {
      padding: 0;
    }

    app-presence-avatar {
      margin: 4px 4px 4px 0;
      font-size: 36px;
    }

    p {
      margin: 4px 50px 0;
      color: var(--ion-color-danger);
      font-size: 0.8125rem;
    }
  `,
})
export class WallCommentBox {
  readonly user = input.required<LocalUser>();
  /** Identifies the news or comment that the draft belongs to. */
  readonly about = input.required<string>();
  readonly send = input.required<(text: string) => Promise<unknown>>();
  /** Emits after sending, unless the user has typed more text meanwhile. */
  readonly finished = output<void>();

  private readonly wall = inject(WallService);
  private readonly loading = inject(LoadingService);
  private readonly field = viewChild.required(MessageField);
  /**
   * The draft is looked up by `about`, so another value switches to another draft instead of
   * carrying the text over.
   */
  protected readonly draft = computed(() => this.wall.getDraft(this.about()));
  protected readonly isBusy = signal(false);
  /** Why the last attempt has failed. */
  protected readonly failure = signal('');
  private readonly shownFailure = viewChild<ElementRef<HTMLElement>>('shownFailure');

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Runs when the paragraph appears. A new attempt clears `failure`, which removes the paragraph
    // once that is drawn, so the same reason can be scrolled to again.
    effect(() => {
      const text = this.shownFailure()?.nativeElement;
      if (!text) return;
      // Relative to the window: a box from -40 to 20 still shows in part, one from -80 to -10 does
      // not.
      const { top, bottom } = host.getBoundingClientRect();
      // The user may have scrolled on to other news meanwhile.
      if (bottom > 0 && top < innerHeight) text.scrollIntoView({ block: 'nearest' });
    });
  }

  focus(): void {
    this.field().focus();
  }

  protected readonly submit = oneAtATime(async () => {
    // Taken once, so that the text is later removed from the draft it came from, even if `about`
    // has changed by then.
    const { text, attempts } = this.draft();
    if (!(await attempts.mayStart())) return;
    // Letters typed from here on are not part of this comment.
    const sent = text();
    this.isBusy.set(true);
    this.failure.set('');
    try {
      await attempts.run(() => this.send()(sent));
      // If "Hi" was sent and the field now holds "Hi there", " there" remains and `finished` is
      // not emitted. If the beginning was edited, the whole text stays.
      text.update((text) => (text.startsWith(sent) ? text.slice(sent.length) : text));
      if (!text()) this.finished.emit();
    } catch (error) {
      this.failure.set(this.loading.getReason(error));
    }
    this.isBusy.set(false);
  });
}
