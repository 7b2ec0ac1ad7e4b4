import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** What tells of the votes on a record; `iam_like` and `iam_dislike` are the user's own. */
export interface VotableRecord {
  id: number;
  likes: number;
  dislikes: number;
  views: number;
  iam_like: boolean;
  iam_dislike: boolean;
}

const changes = signal(0);

/** To be called after the votes of a record have changed in place: whoever shows it draws it anew. */
export const redrawVotes = (): void => changes.update((count) => count + 1);

/** Likes, dislikes and views of a record. A tap on the first two votes and goes no further. */
@Component({
  selector: 'app-vote-buttons',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let votes = current();
    <button
      type="button"
      [class.mine]="votes.iam_like"
      [attr.aria-pressed]="votes.iam_like"
      [attr.aria-label]="('COMUN_LABEL_LIKES' | translate) + ' ' + votes.likes"
      (click)="$event.stopPropagation(); like.emit()"
    >
      <i class="thumbs-up"></i>{{ votes.likes }}
    </button>
    <button
      type="button"
      [class.mine]="votes.iam_dislike"
      [attr.aria-pressed]="votes.iam_dislike"
      [attr.aria-label]="('COMUN_LABEL_DISLIKES' | translate) + ' ' + votes.dislikes"
      (click)="$event.stopPropagation(); dislike.emit()"
    >
      <i class="thumbs-down"></i>{{ votes.dislikes }}
    </button>
    <span [attr.aria-label]="('COMUN_LABEL_VIEWS' | translate) + ' ' + votes.views" role="img">
      <i class="eye"></i>{{ votes.views }}
    </span>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(3, 1fr);
      color: var(--app-muted);
      font-size: 13px;
    }

    button,
    span {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: 4px;
      min-height: 32px;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }

    /* Cards open by a tap anywhere but here. */
    button {
      position: relative;
      z-index: 1;
    }

    /* Lists hold hundreds of these, too many for the kit's icons. */
    i {
      width: 1em;
      height: 1em;
      background: currentColor;
    }

    .thumbs-up {
      mask: url('/svg/thumbs-up.svg');
    }

    .thumbs-down {
      mask: url('/svg/thumbs-down.svg');
    }

    .eye {
      mask: url('/svg/eye.svg');
    }

    .mine {
      color: var(--ion-color-accent);
      font-weight: 600;
    }
  `,
})
export class VoteButtons {
  readonly record = input.required<VotableRecord>();
  readonly like = output<void>();
  readonly dislike = output<void>();

  /** The record stays the same object while its votes change. */
  protected current(): VotableRecord {
    changes();
    return this.record();
  }
}
