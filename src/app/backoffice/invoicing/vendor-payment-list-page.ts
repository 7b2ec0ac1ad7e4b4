/*
 * Adapts the shared payment list to vendors purely through constants. The kind is 'supplier', and
 * the routes for viewing, editing and adding lead into the purchases area instead of the sales
 * area.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeList } from '../common/list/back-office-list';
import { PaymentListPage } from './payment-list-page';

@Component({
  selector: 'app-payment-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class VendorPaymentListPage extends PaymentListPage {
  readonly title = 'SALES_DASHBOARD_PURCHASE_PAYMENTS';
  protected readonly kind = 'supplier';
  protected readonly viewRoute = '/app/purchases/payment-view';
  override readonly editRoute = '/app/purchases/payment-edit';
  override readonly addRoute = '/app/purchases/payment-add';
}
