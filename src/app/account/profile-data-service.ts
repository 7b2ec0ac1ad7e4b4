import { Injectable } from '@angular/core';
import { CommunityRecordFields } from '../communication/common/community-record-fields';
import { MemberProfile } from '../communication/common/member-profile';
import { ItemViewState } from '../core/navigation/navigation-states';
import { toRecords } from '../core/server/read-answer';
import { Many2onePair } from '../core/server/records';
import { CommunityProfileService } from './community-profile-service';

/** Reads the user's own profile. */
@Injectable({ providedIn: 'root' })
export class ProfileDataService extends CommunityProfileService {
  /** Reads the current profile and opens "my account", which replaces the current page. */
  async openItemView(partner: number): Promise<void> {
    const read = async () => {
      const { items } = await this.getItemData(partner);
      if (!items.length) throw new Error(`Partner ${partner} is no member.`);
      return items[0];
    };
    const profile = await this.nav.prepare(read);
    if (!profile) return;
    const state: ItemViewState<MemberProfile> = { preData: { ...profile, firstTime: true } };
    await this.navController.navigateForward('/app/myaccount/myaccount', { state, replaceUrl: true });
  }

  /** Doesn't count as a view, unlike opening somebody else's profile. */
  async getItemData(partner: number): Promise<{ items: MemberProfile[] }> {
    const { items } = await this.odoo.sendRequest<{ items: unknown }>('/website/app/search/follow', {
      fields: { items: CommunityRecordFields },
      search: `[["id", "=",${partner}]]`,
    });
    const members = toRecords<MemberProfile>(items, CommunityRecordFields);
    // Otherwise "My business" would say that there is nothing until `withAgency` has read the agency.
    const agencyOf = ({ agency_id, user_ids }: MemberProfile) => agency_id || (user_ids[0]?.agency_id ?? false);
    return { items: members.map((member) => ({ ...member, agency_id: agencyOf(member) })) };
  }

  getUserAgency(user: number): Promise<{ id: number; agency_id: Many2onePair | false }[]> {
    return this.odoo.read('res.users', [user], ['agency_id']);
  }

  /** Adds the agency that the user works for, if the server returns one. */
  async withAgency(profile: MemberProfile): Promise<MemberProfile> {
    if (!profile.related_user_id) return profile;
    const [user] = await this.getUserAgency(profile.related_user_id[0]).catch(() => []);
    return user?.agency_id ? { ...profile, agency_id: user.agency_id } : profile;
  }
}
