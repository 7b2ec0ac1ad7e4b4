import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Address, addressLine } from '../../core/language/address-line';
import { unlessRefused } from '../../core/server/server-error';
import { RecordRow } from '../../shared/records/record-rows';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { BackOfficeView } from '../common/view/back-office-view';
import { CrmRecord, CrmViewPage } from './crm-view-page';

interface LeadRecord extends CrmRecord, Address {
  type: string | false;
  active: boolean;
  partner_name: string | false;
  contact_name: string | false;
  function: string | false;
  mobile: string | false;
  fax: string | false;
}

/** A lead: somebody who may become a client. */
@Component({
  selector: 'app-lead-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class LeadViewPage extends CrmViewPage<LeadRecord> {
  readonly title = 'SALES_DASHBOARD_LEAD';
  readonly VIEW_MODEL = 'crm.lead';
  protected readonly VIEW_FIELDS = OdooFieldLists.LEAD_VIEW_FIELDS;
  protected override readonly decisiveFields = ['type', 'active'];
  override readonly editRoute = '/app/sales/lead-edit';

  protected override getIds(lead: LeadRecord): Promise<LeadRecord> {
    return this.crm.getCRMIds(lead);
  }

  protected override set_buttons(): ViewToolbarButton[] {
    const lead = this.data();
    if (!lead || lead.type === 'opportunity') return [];
    return [{ label: 'CRM_BTN_TURN_IN_OPPORTUNITY', ask: true, handler: () => this.onClick_CHANGEOPPORTINITY(lead) }];
  }

  protected rows(lead: LeadRecord): RecordRow[] {
    return [
      this.clientRow(lead.partner_id),
      { label: 'CRM_COMUN_COMPANY_NAME', value: lead.partner_name },
      { label: 'CRM_COMUN_ADDRESS', value: addressLine(lead) },
      { label: 'CRM_CONTACT_NAME', value: lead.contact_name },
      this.mailRow(lead.email_from),
      { label: 'CRM_FUNCTION', value: lead.function },
      this.phoneRow('CRM_COMUN_PHONE', lead.phone),
      this.phoneRow('CRM_COMUN_MOBILE', lead.mobile),
      { label: 'CRM_COMUN_FAX', value: lead.fax },
      ...this.salesRows(lead),
    ];
  }

  private async onClick_CHANGEOPPORTINITY(lead: LeadRecord): Promise<void> {
    // Stop if the user has left the page meanwhile.
    if (!(await this.nav.whileHere(() => this.loading.succeeds(() => this.convert(lead))))) return;
    // The lead is now an opportunity. The list replaces this page, so that Back doesn't return to it.
    await this.navController.navigateForward('/app/sales/opportunitys', { replaceUrl: true });
  }

  private async convert(lead: LeadRecord): Promise<void> {
    const { id } = lead;
    const defaults = await this.crm.getCRMLEAD_default_get(lead);
    const createsContact = defaults.action === 'create' && !defaults.partner_id;
    // Without this id, the new contact keeps the lead's notes.
    const newest = createsContact && (await unlessRefused(this.crm.getNewestContact()));
    void this.loading.hide();
    const apply = async () => {
      const wizard = await this.crm.getCRMLEAD_create(id, defaults);
      // The server skips archived leads, but reports success.
      if (!lead.active) {
        await this.odoo.call('crm.lead', 'write', [[id], { active: true }]);
        // If the conversion is refused, the next attempt must not take this for a change by somebody else. `lead` may be an
        // older copy, from before the tags loaded.
        const shown = this.data();
        if (shown?.id === id) shown.active = true;
      }
      try {
        await this.crm.getCRMLEAD_callButton(id, wizard);
      } finally {
        // Also after an error: the response may have been lost.
        if (newest) this.crm.clearContactNotes(id, newest).catch(console.error);
      }
    };
    await this.track(lead, apply);
  }
}
