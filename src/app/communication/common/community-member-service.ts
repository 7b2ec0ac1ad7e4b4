import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingService } from '../../core/dialogs/loading-service';
import { OdooUtils } from '../../core/lists/odoo-utils';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { toRecords } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { CommunityRecordFields } from './community-record-fields';

/** A person or an agency that others can follow; the id is that of the partner. */
export interface CommunityMemberRecord {
  id: number;
  display_name: string;
  /** Read by the page that opens the profile, which need not read it again. */
  firstTime?: boolean;
}

/** Finds the members of the community and opens their profiles. */
@Injectable({ providedIn: 'root' })
export class CommunityMemberService {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly navController = inject(NavController);

  /** Reads a member, and counts the view. */
  async getItemData(partner: number): Promise<CommunityMemberRecord> {
    OdooUtils.getMethod(this.odoo, 'res.partner', 'set_app_viewed', [[partner]]).catch(() => undefined);
    const { items } = await this.odoo.sendRequest<{ items: unknown }>('/website/app/search/follow', {
      fields: { items: CommunityRecordFields },
      search: `[["id", "=",${partner}]]`,
    });
    const [member] = toRecords<CommunityMemberRecord>(items, CommunityRecordFields);
    if (!member) throw new Error(`Partner ${partner} is no member.`);
    return member;
  }

  /** Opens the profile of a user, if that may be read. */
  async openItemViewFromUserId(user: number): Promise<void> {
    const member = await this.loading.during(async () => {
      const partner = await this.getPartnerId(user);
      return partner && this.getItemData(partner);
    });
    if (!member) return;
    const state: ItemViewState<CommunityMemberRecord> = { preData: { ...member, firstTime: true } };
    await this.navController.navigateForward(`/app/community/community-view/${member.id}`, { state });
  }

  private async getPartnerId(user: number): Promise<number | undefined> {
    const read = this.odoo.read<{ partner_id: Many2onePair }>('res.users', [user], ['partner_id']);
    return (await read.catch(() => []))[0]?.partner_id[0];
  }
}
