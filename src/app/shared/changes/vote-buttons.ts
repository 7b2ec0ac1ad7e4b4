import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { trackRedraws } from './redraw';

/** The votes on a record. `iam_like` and `iam_dislike` are the user's own. */
export interface VotableRecord {
  id: number;
  likes: number;
  dislikes: number;
  /** Undefined for records whose views are not counted. */
  views?: number;
  iam_like: boolean;
  iam_dislike: boolean;
}

/** The likes, dislikes and views of a record. A tap on a vote doesn't open the card around it. */
@Component({
  selector: 'app-vote-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let votes = current();
    <button
      type="button"
      class="pressable ion-activatable"
      [disabled]="disabled()"
      [class.mine]="votes.iam_like"
      [attr.aria-pressed]="votes.iam_like"
      [attr.aria-label]="translate.instant('COMUN_LABEL_LIKES') + ' ' + votes.likes"
      (click)="$event.stopPropagation(); like.emit()"
    >
      <svg viewBox="0 0 24 24"><path [attr.d]="thumb" /></svg>{{ votes.likes }}
    </button>
    <button
      type="button"
      class="pressable ion-activatable"
      [disabled]="disabled()"
      [class.mine]="votes.iam_dislike"
      [attr.aria-pressed]="votes.iam_dislike"
      [attr.aria-label]="translate.instant('COMUN_LABEL_DISLIKES') + ' ' + votes.dislikes"
      (click)="$event.stopPropagation(); dislike.emit()"
    >
      <svg viewBox="0 0 24 24" class="down"><path [attr.d]="thumb" /></svg>{{ votes.dislikes }}
    </button>
    @if (votes.views !== undefined) {
      <span [attr.aria-label]="translate.instant('COMUN_LABEL_VIEWS') + ' ' + votes.views" role="img">
        <svg viewBox="0 0 24 24"><path [attr.d]="eye" /></svg>{{ votes.views }}
      </span>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-auto-columns: minmax(max-content, 1fr);
      gap: 8px;
      grid-auto-flow: column;
      color: var(--app-muted);
      font-size: 0.8125rem;
    }

    button,
    span {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: 4px;
      min-height: 44px;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }

    /* Lies above the area of a card that opens it. */
    button {
      position: relative;
      z-index: 1;
      margin: 0 -5px;
      padding: 0 5px;
    }

    svg {
      width: 1em;
      height: 1em;
      fill: currentColor;
    }

    .down {
      rotate: 180deg;
    }

    .mine {
      color: var(--ion-color-accent);
      font-weight: 600;
    }
  `,
})
export class VoteButtons {
  readonly record = input.required<VotableRecord>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly like = output<void>();
  readonly dislike = output<void>();

  // Lists have hundreds of these buttons, for which Ionic's icons and a pipe in each label would be too slow.
  protected readonly translate = inject(TranslateService);
  protected readonly thumb = 'M2 10h4v11H2zM8 10l4-8a3 3 0 0 1 3 3v4h5a2 2 0 0 1 2 2.4l-1.6 8a2 2 0 0 1-2 1.6H8z';
  protected readonly eye = 'M12 5C6 5 2 10 1 12c1 2 5 7 11 7s10-5 11-7c-1-2-5-7-11-7zm0 3a4 4 0 1 1 0 8 4 4 0 0 1 0-8z';

  /** Also updates the template when the language or the votes change, as the record stays the same object. */
  protected current(): VotableRecord {
    this.translate.currentLang();
    return trackRedraws(this.record());
  }
}
