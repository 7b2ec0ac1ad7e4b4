/*
 * Describes the form that creates or edits a lead, as data that the shared edit form reads from
 * the page itself. Whether the page has an id decides between the two uses. The base class
 * supplies the client, salesperson, team, tags and rating fields, and it refills e-mail and phone
 * after a change of client.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { EditForm } from '../../form/edit-form';
import { FormSection } from '../../form/form-field';
import { StateList } from '../../form/state-list';
import { WholeList } from '../../form/whole-list';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { CrmEditPage } from './crm-edit-page';

@Component({
  selector: 'app-lead-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class LeadEditPage extends CrmEditPage {
  /**
   * Chosen once, at construction, so a later change of the id doesn't alter the title.
   */
  readonly title = this.id ? 'SALES_DASHBOARD_LEAD_EDIT' : 'SALES_DASHBOARD_LEAD_CREATE';
  protected readonly DATA_FIELDS = OdooFieldLists.LEAD_EDIT_FIELDS;

  /**
   * The limit of 0 lifts Odoo's default limit for `name_search`. The second function picks out an
   * entry by its exact name, but only for a new lead; for an existing one it matches nothing.
   */
  private readonly country_ids = new WholeList(
    () => this.odoo.callList<Many2onePair>('res.country', 'name_search', [], { limit: 0 }),
    ([, name]) => !this.id && name === 'México',
  );
  /**
   * Passed as a function, so that each call reads the country that the form holds at that moment.
   */
  private readonly state_ids = new StateList(() => this.country_ids.shown(this.data()?.['country_id']));

  /**
   * Must stay below the two lists, because field initializers run in order and this one reads
   * them. The base class finds `email_from` and `phone` by these names.
   */
  readonly sections: readonly FormSection[] = [
    {
      fields: [
        { name: 'name', label: 'CRM_COMUN_NAME', required: true, hintsAtOnce: true },
        this.partner,
        { name: 'partner_name', label: 'CRM_COMUN_COMPANY_NAME' },
      ],
    },
    {
      title: 'CRM_COMUN_ADDRESS',
      fields: [
        { name: 'street', label: 'CRM_COMUN_ADDRESS_PH1' },
        { name: 'street2', label: 'CRM_COMUN_ADDRESS_PH2' },
        { name: 'zip', label: 'CRM_COMUN_ADDRESS_PH3' },
        { name: 'country_id', label: 'CRM_COMUN_ADDRESS_PH6', list: this.country_ids },
        { name: 'state_id', label: 'CRM_COMUN_ADDRESS_PH5', list: this.state_ids },
        { name: 'city', label: 'CRM_COMUN_ADDRESS_PH4' },
      ],
    },
    {
      fields: [
        { name: 'contact_name', label: 'CRM_CONTACT_NAME' },
        { name: 'email_from', label: 'CRM_COMUN_EMAIL', type: 'email' },
        { name: 'function', label: 'CRM_FUNCTION' },
        { name: 'phone', label: 'CRM_COMUN_PHONE', type: 'tel' },
        { name: 'mobile', label: 'CRM_COMUN_MOBILE', type: 'tel' },
        { name: 'fax', label: 'CRM_COMUN_FAX', type: 'tel' },
        this.salesperson,
        this.team,
        this.tags,
        this.rating,
        { name: 'description', label: 'CRM_COMUN_INTERNAL_NOTES', type: 'area' },
      ],
    },
  ];

  protected getDefault() {
    return this.crm.getDefaultEditLead();
  }
}
