/*
 * Shows a member's profile as a card: the description if there is one, then the rows, then the
 * social links. It loads nothing itself and draws what its parent passes in.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { SocialLinks } from '../../shared/records/social-links';
import { OutsideHtml } from '../../shared/texts/outside-html';
import { MemberProfile } from './member-profile';

/** The description, contact data and social links of a member. */
@Component({
  selector: 'app-profile-info',
  imports: [OutsideHtml, RecordRows, SocialLinks],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let profile = member();
    @if (profile.comment) {
      <app-outside-html [html]="profile.comment" />
    }
    <app-record-rows ruled [rows]="rows()" />
    <app-social-links
      [record]="{ facebook: profile.facebook, twitter: profile.twitter, instagram: profile.instagram }"
    />
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 16px;
      border-radius: var(--app-radius);
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
    }

    app-outside-html {
      padding-bottom: 8px;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
  `,
})
export class ProfileInfo {
  /**
   * Supplies the description and the social links, but not the rows.
   */
  readonly member = input.required<MemberProfile>();
  /**
   * The parent builds them, for example with `contactRows`, and must do so from the same member;
   * nothing here compares the two.
   */
  readonly rows = input.required<readonly RecordRow[]>();
}
