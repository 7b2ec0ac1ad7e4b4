import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { ListFilterOption, ListGroupOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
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
  protected readonly refundLabel = 'CRM_RETURNS';

  protected async domain(uid: number): Promise<Domain> {
    return [...(await this.getInvoices()), ['agency_id.agency_user_ids', 'in', uid]];
  }

  protected override filters(uid: number): ListFilterOption[] {
    return pick(super.filters(uid), [7, 10, 11, 17, 19, 20, 12, 13, 14, 15, 30, 31, 32, 33, 34, 35]);
  }

  protected override groups(): ListGroupOption[] {
    return pick(super.groups(), [2, 10, 11, 12, 13, 14]);
  }
}

const pick = <Option extends { value: number }>(options: Option[], values: number[]): Option[] =>
  values.flatMap((value) => options.filter((option) => option.value === value));
