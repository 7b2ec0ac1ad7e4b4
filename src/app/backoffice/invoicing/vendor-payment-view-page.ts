/*
 * Completes the shared payment view for vendors. The kind 'supplier' selects the context that the
 * base class sends when a payment is confirmed or cancelled, and the partner's row links to the
 * partner view.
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
export class VendorPaymentViewPage extends PaymentViewPage {
  readonly title = 'SALES_DASHBOARD_PURCHASE_PAYMENT';
  protected readonly kind = 'supplier';
  override readonly editRoute = '/app/purchases/payment-edit';

  protected partnerRow({ partner_id }: PaymentRecord) {
    return this.linkRow('CRM_COMUN_PARTNER', partner_id, '/app/sales/partner-view');
  }
}
