import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BackOfficeForm } from '../common/back-office-form';
import { FormSection } from '../common/form-field';
import { PaymentEditPage } from './payment-edit-page';

/** The form of what a supplier is paid. */
@Component({
  selector: 'app-payment-edit',
  imports: [BackOfficeForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-form [form]="this" />',
})
export class VendorPaymentEditPage extends PaymentEditPage {
  readonly sections: FormSection[] = [{ fields: [this.partner('CRM_COMUN_PARTNER', 'supplier'), ...this.facts()] }];

  protected getDefault() {
    return this.crm.getDefaultEditPurchasePayment();
  }
}
