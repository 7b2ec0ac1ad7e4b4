/*
 * Configures the list of leads for the shared list page: which records belong to it, what a card
 * shows, and how the user can sort, filter and group them. Nothing here sends a request; the
 * methods only return descriptions. The user's id reaches the domain and the filters as an
 * argument, so neither looks it up.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, groupBy } from '../common/list/list-options';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';

/**
 * The part of a row that the cards use. Odoo sends `false` for an empty field, not null.
 * TypeScript can't check this against the requested field list, so a new property must be added
 * there too.
 */
interface LeadRow {
  id: number;
  name: string;
  partner_id: Many2onePair | false;
  contact_name: string | false;
  create_date: string | false;
}

/**
 * Shared by the seven groupings below, so a change here affects each of them.
 */
const groupFields = ['create_date', 'name', 'contact_name', 'city', 'country_id', 'email_from', 'phone', 'team_id'];

/** The leads of the user's agencies. */
@Component({
  selector: 'app-lead-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class LeadListPage extends BackOfficeListPage<LeadRow> {
  readonly title = 'SALES_DASHBOARD_LEADS';
  protected readonly model = 'crm.lead';
  protected readonly fields = OdooFieldLists.LEAD_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'contact_name', 'partner_id'];
  protected readonly viewRoute = '/app/sales/lead-view';
  override readonly editRoute = '/app/sales/lead-edit';
  override readonly addRoute = '/app/sales/lead-add';

  protected domain(uid: number): Domain {
    // Odoo reads operators before their operands: the agency condition must hold, and the type
    // must be either "lead" or empty. A record of type "opportunity" is therefore left out, even
    // in the user's own agency.
    return ['&', ['agency_id.agency_user_ids', 'in', uid], '|', ['type', '=', 'lead'], ['type', '=', false]];
  }

  card(lead: LeadRow): RecordCardData {
    // A client arrives as a pair of id and name, so [7, 'Client A'] gives the subtitle 'Client A'.
    // A missing client or date stays `false` and is never indexed or formatted.
    return {
      title: lead.name,
      subtitle: lead.partner_id && lead.partner_id[1],
      facts: [
        { icon: 'person-circle-outline', label: 'CRM_CONTACT_NAME', value: lead.contact_name },
        {
          icon: 'calendar-outline',
          value: lead.create_date && showDate(lead.create_date, 'DD/MM/YY HH:mm:ss'),
        },
      ],
    };
  }

  protected override orders(): ListOrderOption[] {
    return [
      ...byDate('create_date'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ('CRM_COMUN_CLIENT', 'partner_id'),
    ];
  }

  protected override filters(uid: number): ListFilterOption[] {
    // Comparing with `false` finds empty fields, here leads without a salesperson. Odoo hides
    // inactive records unless a domain mentions `active`, which is why archived leads need a
    // filter of their own. The date labels are passed by position, so their order matters.
    return [
      { name: 'CRM_MYLEADS', domain: [['user_id', '=', uid]] },
      { name: 'CRM_COMUN_UNASSIGNED', domain: [['user_id', '=', false]] },
      { name: 'CRM_COMUN_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_COMUN_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'CRM_COMUN_EXCLUDEOPTOUT', domain: [['opt_out', '=', false]] },
      ...dateFilters(
        'create_date',
        'COMUN_DATE_THISWEEK',
        'COMUN_DATE_LASTWEEK',
        'COMUN_DATE_LAST7DAY',
        'COMUN_DATE_THISMONTH',
        'COMUN_DATE_LASTMONTH',
        'COMUN_DATE_LAST1MONTH',
        'COMUN_DATE_THISYEAR',
        'COMUN_DATE_LASTYEAR',
        'COMUN_DATE_LAST1YEAR',
      ),
    ];
  }

  protected override groups(): ListGroupOption[] {
    // The creation date is passed without an interval; Odoo groups dates by month in that case.
    return [
      groupBy('CRM_COMUN_SALEPERSON', 'user_id', ...groupFields),
      groupBy('CRM_SALETEAM', 'team_id', ...groupFields),
      groupBy('CRM_COMUN_CLIENT', 'partner_id', ...groupFields),
      groupBy('CRM_COMUN_CAMPAIGN', 'campaign_id', ...groupFields),
      groupBy('CRM_COMUN_ORIGEN', 'source_id', ...groupFields),
      groupBy('CRM_COMUN_MEDIA', 'medium_id', ...groupFields),
      groupBy('CRM_CREATION_MONTH', 'create_date', ...groupFields),
    ];
  }
}
