import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { CommunityMemberService } from '../../communication/common/community-member-service';
import { LinkService } from '../../core/device/link-service';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/record-rows';
import { ViewToolbarButton } from '../../shared/view-toolbar-component';
import { BackOfficeView } from '../common/back-office-view';
import { BackOfficeViewPage, ViewedRecord } from '../common/back-office-view-page';
import { CrmDataService, LeadTag } from '../common/crm-data-service';
import { OdooFieldLists } from '../common/odoo-field-lists';
import { pairRow } from '../common/pair-row';
import { CrmViewRatingPipe } from '../common/status-pipes';
import { Address, addressLine } from './address-line';

interface LeadRecord extends ViewedRecord, Address {
  partner_id: Many2onePair | false;
  partner_name: string | false;
  contact_name: string | false;
  email_from: string | false;
  function: string | false;
  phone: string | false;
  mobile: string | false;
  fax: string | false;
  user_id: Many2onePair | false;
  team_id: Many2onePair | false;
  priority: string | false;
  description: string | false;
  tag_ids: number[];
  ids?: { tags: LeadTag[] };
}

/** Somebody who may become a client. */
@Component({
  selector: 'app-lead-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class LeadViewPage extends BackOfficeViewPage<LeadRecord> {
  private readonly router = inject(Router);
  private readonly crm = inject(CrmDataService);
  private readonly links = inject(LinkService);
  private readonly getDataCommunity = inject(CommunityMemberService);
  private readonly rating = new CrmViewRatingPipe();

  readonly title = 'SALES_DASHBOARD_LEAD';
  readonly VIEW_MODEL = 'crm.lead';
  protected readonly VIEW_FIELDS = OdooFieldLists.LEAD_VIEW_FIELDS;
  protected readonly editRoute = '/app/sales/lead-edit';

  protected getIds(lead: LeadRecord): Promise<LeadRecord> {
    return this.crm.getCRMIds(lead);
  }

  protected set_buttons(): ViewToolbarButton[] {
    return [{ label: 'CRM_BTN_TURN_IN_OPPORTUNITY', ask: true, handler: () => this.onClick_CHANGEOPPORTINITY() }];
  }

  protected rows(lead: LeadRecord): RecordRow[] {
    const { email_from, phone, mobile } = lead;
    return [
      pairRow('CRM_COMUN_CLIENT', lead.partner_id, (client) => this.onClick_Client(client)),
      { label: 'CRM_COMUN_COMPANY_NAME', value: lead.partner_name },
      { label: 'CRM_COMUN_ADDRESS', value: addressLine(lead) },
      { label: 'CRM_CONTACT_NAME', value: lead.contact_name },
      { label: 'CRM_COMUN_EMAIL', value: email_from, tap: () => this.links.openLink_Mail(email_from) },
      { label: 'CRM_FUNCTION', value: lead.function },
      { label: 'CRM_COMUN_PHONE', value: phone, tap: () => this.links.openLink_Phone(phone) },
      { label: 'CRM_COMUN_MOBILE', value: mobile, tap: () => this.links.openLink_Phone(mobile) },
      { label: 'CRM_COMUN_FAX', value: lead.fax },
      pairRow('CRM_COMUN_SALEPERSON', lead.user_id, (user) => this.getDataCommunity.openItemViewFromUserId(user)),
      pairRow('CRM_SALETEAM', lead.team_id),
      { label: 'CRM_COMUN_RATING', value: String(this.rating.transform(lead.priority)), missing: '' },
      {
        label: 'CRM_COMUN_TAGS',
        badges: lead.ids?.tags.map(({ display_name, color }) => ({ text: display_name, style: `badgeColor${color}` })),
      },
      { label: 'CRM_COMUN_INTERNAL_NOTES', html: lead.description },
    ];
  }

  private onClick_Client(id: number): void {
    void this.navController.navigateForward(`/app/sales/client-view/${id}`);
  }

  private async onClick_CHANGEOPPORTINITY(): Promise<void> {
    const id = this.data()?.id;
    if (!id) return;
    const { url } = this.router;
    try {
      void this.loading.show();
      const defaults = await this.crm.getCRMLEAD_default_get(id);
      void this.loading.hide();
      await this.crm.getCRMLEAD_callButton(id, await this.crm.getCRMLEAD_create(id, defaults));
    } catch (error) {
      return this.loading.showError(error);
    }
    // Who has gone on meanwhile stays there.
    if (this.router.url !== url) return;
    // The lead is none any more: the way back leads past it.
    await this.navController.navigateForward('/app/sales/opportunitys', { replaceUrl: true });
  }
}
