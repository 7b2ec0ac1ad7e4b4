import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeList } from '../common/list/back-office-list';
import { PaymentListPage } from './payment-list-page';

/** Customer payments, or the payments of one invoice. */
@Component({
  selector: 'app-payment-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class CustomerPaymentListPage extends PaymentListPage {
  readonly title = 'SALES_DASHBOARD_SALE_PAYMENTS';
  protected readonly kind = 'customer';
  protected readonly viewRoute = '/app/sales/payment-view';
  override readonly editRoute = '/app/sales/payment-edit';
  /** Not for an invoice, whose payments are registered in its view: the list would lack a payment without an invoice. */
  override readonly addRoute = this.state?.product ? undefined : '/app/sales/payment-add';
}
