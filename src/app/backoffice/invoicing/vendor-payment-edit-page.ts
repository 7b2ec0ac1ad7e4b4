/*
 * Adapts the shared payment form to vendors: the partner field is requested for 'supplier' and
 * placed before the common fields, and the defaults come from the service's method for purchase
 * payments.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EditForm } from '../../form/edit-form';
import { PaymentEditPage } from './payment-edit-page';

@Component({
  selector: 'app-payment-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class VendorPaymentEditPage extends PaymentEditPage {
  protected readonly shownFields = [this.getPartnerField('CRM_COMUN_PARTNER', 'supplier'), ...this.getCommonFields()];

  protected getDefault() {
    return this.crm.getDefaultEditPurchasePayment();
  }
}
