/*
 * Shows one customer payment by handing the page itself to the shared view component. The class
 * supplies just what is specific to customers: title, kind, edit route and the row that shows the
 * partner as a client.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeView } from '../common/view/back-office-view';
import { PaymentRecord, PaymentViewPage } from './payment-view-page';

@Component({
  selector: 'app-payment-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class CustomerPaymentViewPage extends PaymentViewPage {
  readonly title = 'SALES_DASHBOARD_SALE_PAYMENT';
  protected readonly kind = 'customer';
  override readonly editRoute = '/app/sales/payment-edit';

  protected partnerRow({ partner_id }: PaymentRecord) {
    return this.clientRow(partner_id);
  }
}
