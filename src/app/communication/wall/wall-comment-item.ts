/*
 * Draws a comment and, by using itself in its template, the replies below it. The news id and the
 * user go down unchanged, while the level grows by one per step and ends the recursion. An answer
 * goes from the comment box through sendAnswer() to WallService, and the returned record is added
 * to the children of the comment object itself. As signals don't notice such a change inside an
 * object, redraw() must follow it.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalUser } from '../../core/database/local-user';
import { trackRedraws, redraw } from '../../shared/changes/redraw';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { OutsideHtml } from '../../shared/texts/outside-html';
import { PresenceAvatar } from '../common/presence-avatar';
import { WallCommentBox } from '../common/wall-comment-box';
import { WallComment } from '../common/wall-records';
import { WallService } from '../common/wall-service';

/** A comment with its replies. Comments on the third level can't be replied to. */
@Component({
  selector: 'app-wall-comment-item',
  imports: [PresenceAvatar, DateMultiFormatPipe, OutsideHtml, TranslatePipe, WallCommentBox],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', '[attr.aria-label]': 'comment().author.name' },
  template: `
    @let item = comment();
    <app-presence-avatar [partner]="item.author.id" />
    <div>
      <div class="text">
        <strong>{{ item.author.name }}</strong>
        <app-outside-html [html]="item.body || ''" />
      </div>
      <time>{{ item.date | dateMultiFormat: 'fromNow' }}</time>
      @if (level() < 3) {
        <button type="button" [attr.aria-expanded]="sendForm()" (click)="showCommentForm()">
          {{ 'WALL_ANSWER' | translate }}
        </button>
        @if (sendForm()) {
          <app-wall-comment-box
            [about]="'comment ' + item.id"
            [user]="user()"
            [send]="sendAnswer"
            (finished)="sendForm.set(false)"
          />
        }
        @for (answer of children(); track answer.id) {
          <app-wall-comment-item [comment]="answer" [level]="level() + 1" [news]="news()" [user]="user()" />
        }
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      gap: 10px;
      padding-top: 12px;
      font-size: 0.875rem;
    }

    app-presence-avatar {
      font-size: 36px;
    }

    .text {
      width: fit-content;
      max-width: 100%;
      box-sizing: border-box;
      padding: 8px 14px;
      border-radius: 16px;
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      line-height: 1.4;
      overflow-wrap: anywhere;
    }

    time,
    button {
      margin-inline-start: 14px;
      color: var(--app-muted);
      font-size: 0.8125rem;
    }

    /* With the button, the line is already high enough. */
    time {
      display: inline-block;
      margin-top: 6px;
    }

    button {
      min-height: 44px;
      padding: 0 4px;
      border: 0;
      background: none;
      color: var(--ion-color-primary);
      font-weight: 600;
    }
  `,
})
export class WallCommentItem {
  private readonly wall = inject(WallService);

  readonly comment = input.required<WallComment>();
  /**
   * A comment directly below the news has level 1, its replies 2 and their replies 3. The template
   * tests for less than 3, so level 3 gets neither an answer button nor children.
   */
  readonly level = input(1);
  /** Id of the news that the comment belongs to. */
  readonly news = input.required<number>();
  readonly user = input.required<LocalUser>();

  /**
   * Undefined while the form is closed, as the template creates the box only if sendForm is true.
   */
  private readonly box = viewChild(WallCommentBox);
  protected readonly sendForm = signal(false);
  /**
   * Copies the array, because sendAnswer() changes it in place. The same array again would count
   * as an unchanged value, and the new reply would not be drawn.
   */
  protected readonly children = computed(() => [...trackRedraws(this.comment()).children]);

  constructor() {
    // Runs again when the box appears or disappears, so opening the form moves the focus into it.
    // Closing it leaves nothing to focus.
    effect(() => this.box()?.focus());
  }

  /**
   * The same button opens and closes the form.
   */
  protected showCommentForm(): void {
    this.sendForm.update((isOpen) => !isOpen);
  }

  /**
   * An arrow function, because the template hands it to the box as a value and it must keep its
   * `this`. If the request fails, the error goes on to the box and no reply is added.
   */
  protected readonly sendAnswer = async (text: string): Promise<void> => {
    // Read before the request, so that the reply goes to the comment that was answered.
    const comment = this.comment();
    comment.children.push(await this.wall.sentSubComment(comment.id, this.news(), text));
    redraw();
  };
}
