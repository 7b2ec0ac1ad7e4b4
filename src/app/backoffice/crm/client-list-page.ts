/*
 * Lists partners as cards, either customers or vendors. The address is read once, when the page is
 * created, and the resulting flag sets the title, the condition on the records and the view that a
 * card leads to, so these three agree. The rest is configuration that the base class asks for:
 * model, fields, search, order, filters and groups. The template hands the page itself to the list
 * component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { groupBy } from '../common/list/list-options';
import { RecordCardData } from '../common/list/record-card';
import { CrmDataService } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';

/**
 * Odoo sends `false` for an empty field, hence the unions. A `Many2onePair` holds the id and then
 * the name.
 */
interface PartnerRow {
  id: number;
  display_name: string;
  email: string | false;
  country_id: Many2onePair | false;
}

/** Customers, or vendors at the address "partners". */
@Component({
  selector: 'app-client-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class ClientListPage extends BackOfficeListPage<PartnerRow> {
  private readonly crm = inject(CrmDataService);
  /**
   * Must stay above `title` and `viewRoute`, since field initialisers run from top to bottom. The
   * route needs a path segment of its own, or `url[0]` is undefined. A path other than "partners"
   * means customers.
   */
  private readonly isProvider = inject(ActivatedRoute).snapshot.url[0].path === 'partners';

  readonly title = this.isProvider ? 'CRM_VENDORS' : 'SALES_DASHBOARD_CUSTOMERS';
  protected readonly model = 'res.partner';
  protected readonly fields = OdooFieldLists.PARTNER_LIST_FIELDS;
  protected override readonly searchFields = ['display_name', 'email'];
  protected override readonly ordersGroups = false;
  protected readonly viewRoute = this.isProvider ? '/app/sales/partner-view' : '/app/sales/client-view';

  /**
   * Both lists read the same model, so a partner flagged as customer and supplier appears in both.
   * At "partners" the result is [['supplier', '=', true]].
   */
  protected domain(): Domain {
    return [[this.isProvider ? 'supplier' : 'customer', '=', true]];
  }

  /**
   * Without a country, `&&` passes on `false` instead of reading a name from it.
   */
  card(partner: PartnerRow): RecordCardData {
    return {
      picture: this.crm.getClientImg(partner.id),
      title: partner.display_name,
      subtitle: partner.email,
      facts: [{ icon: 'globe-outline', value: partner.country_id && partner.country_id[1] }],
    };
  }

  protected override orders(): ListOrderOption[] {
    return this.fromAToZ('CRM_COMUN_NAME', 'display_name');
  }

  /**
   * `uid` limits the first filter to partners whose salesperson is that user. Odoo leaves out
   * archived records unless a condition names `active`, so the last filter is what brings them up.
   */
  protected override filters(uid: number): ListFilterOption[] {
    return [
      { name: 'CRM_MYPARTNERS', domain: [['user_id', '=', uid]] },
      { name: 'CRM_PERSONS', domain: [['is_company', '=', 0]] },
      { name: 'CRM_COMUN_COMPANIES', domain: [['is_company', '=', 1]] },
      { name: 'CRM_MASSMAILING', domain: [['opt_out', '=', false]] },
      { name: 'CRM_COMUN_ARCHIVED', domain: [['active', '=', false]] },
    ];
  }

  /**
   * Two of these groups concern companies: `parent_id` is the company a contact belongs to, while
   * `company_id` is the company in Odoo that the record is assigned to.
   */
  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMUN_SALEPERSON', 'user_id'),
      groupBy('CRM_COMUN_COMPANY', 'parent_id'),
      groupBy('COMUN_COUNTRY', 'country_id'),
      groupBy('COMUN_STATE', 'state_id'),
      groupBy('COMUN_CITY', 'city'),
      groupBy('COMUN_ZIP', 'zip'),
      groupBy('CRM_COMUN_BY_COMPANY', 'company_id'),
    ];
  }
}
