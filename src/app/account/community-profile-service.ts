/*
 * Gives account pages access to partner records: lists of partners, the profile view and picture
 * addresses. Some calls are handed on to the member service, others read from the server directly.
 * Opening a profile reads the record first and navigates only when it has arrived, so the view
 * receives its data in the navigation state.
 */
import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CommunityMemberService, ParentRecord, PartnerRecord } from '../communication/common/community-member-service';
import { CommunityPartnerFields, PartnerInfoFields } from '../communication/common/community-record-fields';
import { PictureService } from '../core/device/picture-service';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { RecordState } from '../core/navigation/navigation-states';
import { OdooService } from '../core/server/odoo-service';
import { OdooUtils } from '../core/server/odoo-utils';
import { toRecords } from '../core/server/read-answer';

/** Reads the partner records behind user profiles. */
@Injectable({ providedIn: 'root' })
export class CommunityProfileService {
  protected readonly odoo = inject(OdooService);
  protected readonly navController = inject(NavController);
  protected readonly nav = inject(NavigationHistoryService);
  private readonly pictures = inject(PictureService);
  private readonly members = inject(CommunityMemberService);

  getCommunityImgViewTop(partner: number, width?: number, height?: number): string {
    return this.members.getCommunityImgViewTop(partner, width, height);
  }

  /**
   * The arguments change places on the way: the member service takes the record first and the
   * server second.
   */
  getCommunityIds(odoo: OdooService, record?: ParentRecord | null): Promise<ParentRecord | null> | null {
    return this.members.getCommunityIds(record, odoo);
  }

  /** Counts a view of a partner's profile and opens it. */
  async onCommunitySelected(partner: number): Promise<void> {
    // Not awaited, and a rejection is dropped, so a view that can't be counted neither delays nor
    // prevents opening the profile.
    OdooUtils.getMethod(this.odoo, 'res.partner', 'set_app_viewed', [[partner]]).catch(() => undefined);
    const read = async () => {
      const kwargs = { context: { perm_action: 'app_partner_chat' } };
      const answer = await this.odoo.call('res.partner', 'read', [[partner], CommunityPartnerFields], kwargs, true);
      // The server may answer with no record for the id. Throwing makes that a failed read, so the
      // page never opens with empty data.
      const [record] = toRecords<PartnerRecord>(answer);
      if (!record) throw new Error(`Partner ${partner} is not there.`);
      return record;
    };
    const record = await this.nav.prepare(read);
    if (!record) return;
    const state: RecordState<PartnerRecord> = { data: record };
    await this.navController.navigateForward(`/app/community/community-view/${partner}`, { state });
  }

  getPartnerInfo(partners: readonly number[]): Promise<PartnerRecord[]> {
    return this.odoo.read('res.partner', partners, PartnerInfoFields);
  }

  /**
   * Requests the country's image with the sizes 24 and 16, not the 32 by 32 of the name.
   */
  getPartnerFlag32x32(country: number): string {
    return this.pictures.getImageURL(country, 'res.country', 'image', 24, 16);
  }
}
