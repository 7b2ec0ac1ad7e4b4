import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { toggleVote, VoteType } from '../../catalogue/services/toggle-vote';
import { WallDataService } from '../../catalogue/services/wall-data-service';
import { PictureService } from '../../core/device/picture-service';
import { RecordGone } from '../../core/dialogs/user-text';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { OdooUtils } from '../../core/server/odoo-utils';
import { toRecords } from '../../core/server/read-answer';
import { FieldList, Many2onePair } from '../../core/server/records';
import { waitToRetry } from '../../core/server/wait-to-retry';
import { Toggles } from '../../shared/changes/toggles';
import { VotableRecord } from '../../shared/changes/vote-buttons';
import { CommunityPartnerFields, CommunityRecordFields } from './community-record-fields';

/** A record that the user can follow. */
export interface FollowableRecord {
  follow_me: boolean;
  follow_me_count: number;
}

/** A community member: a person or the representative of an agency. The id is that of the partner. */
export interface CommunityMemberRecord extends VotableRecord, FollowableRecord {
  display_name: string;
  partner_id?: Many2onePair | false;
  user_ids: { id: number; agency_id: Many2onePair | false }[];
  /** Whether the record was loaded to open the profile, which then doesn't load it again. */
  firstTime?: boolean;
}

/** The parameters for loading a page of members. */
export interface CommunityListQuery {
  fields: { items: FieldList };
  /** A domain, as JSON. */
  search?: string;
  step?: number;
  page?: number;
  /** An order clause. */
  sorting?: string;
  name?: string;
  /** Lists only members whom the user follows. */
  follow?: true;
}

export interface CommunityPage {
  items: CommunityMemberRecord[];
  pager: { total: number; page_count: number };
  search_count: number;
}

export interface PartnerRecord {
  id: number;
  [field: string]: unknown;
}

/** A partner with child partners, which `getCommunityIds` loads into `ids`. */
export interface ParentRecord {
  child_ids: number[];
  ids?: { lawyers_ids?: PartnerRecord[] };
}

/** Loads community members, opens their profiles, and stores follows and votes. */
@Injectable({ providedIn: 'root' })
export class CommunityMemberService {
  private readonly odoo = inject(OdooService);
  private readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);
  private readonly pictures = inject(PictureService);
  private readonly wall = inject(WallDataService);

  /** A reload changes nothing by itself, but its response overrides the marks of all earlier taps. */
  private readonly follows = new Toggles<FollowableRecord, 'tap' | 'reload'>(({ follow_me, follow_me_count }, cause) =>
    cause === 'reload'
      ? { follow_me, follow_me_count }
      : { follow_me: !follow_me, follow_me_count: follow_me_count + (follow_me ? -1 : 1) },
  );

  getCommunityImgViewTop(partner: number, width?: number, height?: number): string {
    return this.pictures.getImageURL(partner, 'res.partner', 'image', width || 48, width ? height : 48);
  }

  async getCommunitys(query: CommunityListQuery): Promise<CommunityPage> {
    const { items, pager, search_count } = await this.odoo.sendRequest<
      Omit<CommunityPage, 'items'> & { items: unknown }
    >('/website/app/search/follow', query);
    return { items: toRecords(items, query.fields.items), pager, search_count };
  }

  /** Loads a member, and counts the view on the server. */
  async getItemData<T extends CommunityMemberRecord>(partner: number): Promise<T> {
    OdooUtils.getMethod(this.odoo, 'res.partner', 'set_app_viewed', [[partner]]).catch(() => undefined);
    return (await this.read(partner, CommunityRecordFields)) as T;
  }

  /** Opens the profile of a partner. `itemsPages` are the ids of the list, for the pager of the profile. */
  async openItemView(partner: number, itemsPages?: number[]): Promise<void> {
    await this.open(async () => partner, itemsPages);
  }

  /** Opens the profile of a user. Does nothing if the user can't be read. */
  async openItemViewFromUserId(user: number, itemsPages?: number[]): Promise<void> {
    await this.open(async () => {
      const read = this.odoo.read<{ partner_id: Many2onePair }>('res.users', [user], ['partner_id']);
      return (await read.catch(() => []))[0]?.partner_id[0];
    }, itemsPages);
  }

  /** Sets or removes a like or dislike. `partner` is the id that receives the vote, if it isn't the member's. */
  async vote(member: CommunityMemberRecord, type: VoteType, partner = member.id): Promise<void> {
    await toggleVote(member, type, () => this.wall.setVotes(partner, type, 'res.partner'));
  }

  /** Follows or unfollows a member. If that fails, reads what the server has stored: only the response may be lost. */
  async toggleFollow(member: FollowableRecord & { id: number }): Promise<void> {
    const { id } = member;
    await this.follows.toggle(member, 'tap', async () => {
      await this.setFollow(id).catch((error) => {
        this.reloadFollow(member);
        throw error;
      });
      return {};
    });
  }

  setFollow(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/toggle_follow', { id });
  }

  /** Loads the child partners of a record into it. Resolves with null if that fails. */
  getCommunityIds(record?: ParentRecord | null, odoo = this.odoo): Promise<ParentRecord | null> | null {
    if (!record) return null;
    record.ids = {};
    const read = odoo.read<PartnerRecord>('res.partner', record.child_ids, CommunityPartnerFields, true);
    return read.then(
      (lawyers_ids) => Object.assign(record, { ids: { lawyers_ids } }),
      () => null,
    );
  }

  /**
   * Tries several times: the outage that has lost a response may last a moment. Each attempt is queued behind the latest
   * taps, because its response contains them.
   */
  private reloadFollow(member: FollowableRecord & { id: number }, failures = 0): void {
    void this.follows.toggle(member, 'reload', async () => {
      if (failures) await waitToRetry(failures - 1);
      try {
        const { follow_me, follow_me_count } = await this.read(member.id, ['id', 'follow_me', 'follow_me_count']);
        return { follow_me, follow_me_count };
      } catch (error) {
        if (failures < 3) this.reloadFollow(member, failures + 1);
        throw error;
      }
    });
  }

  private async read(partner: number, items: FieldList): Promise<CommunityMemberRecord> {
    const answer = await this.getCommunitys({ fields: { items }, search: `[["id", "=",${partner}]]` });
    if (!answer.items.length) throw new RecordGone();
    return answer.items[0];
  }

  private async open(find: () => Promise<number | undefined>, itemsPages?: number[]): Promise<void> {
    const read = async () => {
      const partner = await find();
      return partner && this.getItemData(partner);
    };
    const member = await this.nav.prepare(read);
    if (!member) return;
    const state: ItemViewState<CommunityMemberRecord> = { preData: { ...member, firstTime: true }, itemsPages };
    await this.navController.navigateForward(`/app/community/community-view/${member.id}`, { state });
  }
}
