/*
 * Narrows the general invoice list to customer invoices and refunds. Filters and groups come from
 * the base class, and pick selects and orders them by name.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { ListFilterOption, ListGroupOption } from '../../shared/toolbars/list-toolbar-component';
import { ToolbarOption } from '../../shared/toolbars/toolbar-choice';
import { BackOfficeList } from '../common/list/back-office-list';
import { furtherDays, recentDays } from '../common/list/list-options';
import { InvoiceListPage } from './invoice-list-page';

/** Customer invoices of the user's agencies. */
@Component({
  selector: 'app-invoice-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class CustomerInvoiceListPage extends InvoiceListPage {
  protected readonly viewRoute = '/app/sales/invoice-view';
  protected readonly kind: Domain = [['type', 'in', ['out_invoice', 'out_refund']]];
  protected readonly userLabel = 'CRM_COMUN_SALEPERSON';
  /**
   * Also serves as a name in filters below, so the base class must offer a filter with exactly
   * this name.
   */
  protected readonly refundLabel = 'CRM_RETURNS';

  /**
   * Both parts must hold: the inherited conditions, which are awaited first, and the user's
   * agencies.
   */
  protected async domain(uid: number): Promise<Domain> {
    return [...(await this.getInvoices()), ['agency_id.agency_user_ids', 'in', uid]];
  }

  protected override filters(uid: number): ListFilterOption[] {
    return pick(
      super.filters(uid),
      'CRM_SALE_INVOICES_STATUS_DRAFT',
      'SALES_DASHBOARD_INVOICE',
      this.refundLabel,
      'CRM_NOT_PAYED',
      'CRM_EXPIRATION',
      'CRM_MYINVOICES',
      ...recentDays,
      ...furtherDays,
    );
  }

  protected override groups(): ListGroupOption[] {
    return pick(
      super.groups(),
      'CRM_COMMERCIAL_PARTNER',
      'CRM_COMUN_SALEPERSON',
      'COMUN_STATUS',
      'CRM_SALETEAM',
      'CRM_DATE_INVOICE',
      'CRM_DATE_DUE',
    );
  }
}

/**
 * Returns the options in the order of the names, not in their original order. Defined below the
 * class, which works because it is first called when a method runs.
 */
const pick = <Option extends ToolbarOption>(options: Option[], ...names: string[]): Option[] =>
  names.map((name) => {
    const option = options.find((one) => one.name === name);
    // A renamed option in the base class fails here instead of silently vanishing from the
    // toolbar.
    if (!option) throw new Error(`There is no option "${name}".`);
    return option;
  });
