import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EditForm } from '../../form/edit-form';
import { FormSection } from '../../form/form-field';
import { PaymentEditPage } from './payment-edit-page';

@Component({
  selector: 'app-payment-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class VendorPaymentEditPage extends PaymentEditPage {
  readonly sections: FormSection[] = [
    { fields: [this.getPartnerField('CRM_COMUN_PARTNER', 'supplier'), ...this.getCommonFields()] },
  ];

  protected getDefault() {
    return this.crm.getDefaultEditPurchasePayment();
  }
}
