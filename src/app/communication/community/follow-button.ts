/*
 * Shows a button whose label, look and pressed state come from one record's `follow_me` flag, with
 * `follow_me_count` beside the label. It keeps no follow state of its own: the template reads the
 * record through `current()`, and a tap hands that same object to `CommunityMemberService`. The
 * record is shared with the parent, so both work on one object.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackRedraws } from '../../shared/changes/redraw';
import { CommunityMemberService, FollowableRecord } from '../common/community-member-service';

/** Follows or unfollows a member, and shows the number of followers. */
@Component({
  selector: 'app-follow-button',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let follow = current();
    <button
      type="button"
      class="pressable ion-activatable touch-room"
      [disabled]="!member()"
      [class.mine]="follow.follow_me"
      [attr.aria-pressed]="follow.follow_me"
      (click)="onClick_follow()"
    >
      {{ (follow.follow_me ? 'COMUN_FOLLOWING' : 'COMUN_FOLLOW') | translate }}&nbsp;({{ follow.follow_me_count }})
    </button>
  `,
  styles: `
    button {
      min-height: 36px;
      margin: 4px 0;
      padding: 0 16px;
      border: 1px solid var(--ion-color-primary);
      border-radius: 18px;
      background: var(--ion-color-primary);
      color: var(--ion-color-primary-contrast);
      font: 600 0.875rem var(--ion-font-family);
      white-space: nowrap;
    }

    button:disabled {
      opacity: 0.5;
    }

    .mine {
      background: none;
      color: var(--ion-color-primary);
    }
  `,
})
export class FollowButton {
  private readonly members = inject(CommunityMemberService);

  /** Undefined while the member loads. */
  readonly member = input.required<(FollowableRecord & { id: number }) | undefined>();

  /** A method, as the record changes in place: a `computed` would not notify the template of that. */
  protected current(): FollowableRecord {
    // While there is no member, the template gets "not followed" and a count of 0, so it needs no
    // checks for undefined.
    return trackRedraws(this.member()) ?? { follow_me: false, follow_me_count: 0 };
  }

  protected onClick_follow(): void {
    const member = this.member();
    // The button is disabled without a member; the check also narrows the type for `toggleFollow`.
    if (member) void this.members.toggleFollow(member);
  }
}
