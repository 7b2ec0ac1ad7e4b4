import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { UserText } from '../../core/dialogs/user-text';
import { unlessRefused } from '../../core/server/server-error';
import { EditForm } from '../../form/edit-form';
import { Values } from '../../form/form-values';
import { missingFieldText } from '../../form/missing-field-text';
import { runButton } from '../common/server/run-button';
import { PaymentEditPage } from './payment-edit-page';

/** The form of a customer's payment. As a dialog, it pays an open invoice and closes once the payment is posted. */
@Component({
  selector: 'app-payment-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class CustomerPaymentEditPage extends PaymentEditPage {
  /** The invoice to pay; the payment's customer is taken from it. Undefined on a page. */
  readonly invoice_id = input<number>();
  /** Called before each attempt to pay the invoice. */
  readonly onAttempt = input<() => void>();
  /** Id of the invoice's payment once it is stored. If posting fails, the next attempt reuses it. */
  private payment?: number;
  /** The values that the last attempt has stored, as text. */
  private stored?: string;

  private readonly client = this.getPartnerField('CRM_COMUN_CLIENT', 'customer');
  /** Proposes the first journal for a new payment. */
  private readonly commonFields = this.getCommonFields(() => !this.id);

  protected get shownFields() {
    return this.invoice_id() ? this.commonFields : [this.client, ...this.commonFields];
  }

  protected getDefault(): Promise<Values> {
    const invoice = this.invoice_id();
    return invoice ? this.crm.getDefaultEditSalesPaymentForInvoice(invoice) : this.crm.getDefaultEditSalesPayment();
  }

  protected override context(): Record<string, unknown> {
    const invoice = this.invoice_id();
    return invoice ? this.crm.getPaymentContext(invoice) : {};
  }

  protected override isForInvoice(): boolean {
    return !!this.invoice_id() || super.isForInvoice();
  }

  protected override complete(values: Values): Values {
    const payment = super.complete(values);
    if (!this.invoice_id()) return payment;
    // The server derives these fields from the invoice.
    return { ...payment, payment_difference_handling: undefined, invoice_ids: undefined, state: undefined };
  }

  protected override async create(values: Values): Promise<unknown> {
    if (!this.invoice_id()) return super.create(values);
    if (!values['partner_id']) throw new UserText(missingFieldText(this.translate, this.client.label));
    this.onAttempt()?.();
    const text = JSON.stringify(values);
    if (this.payment && (await this.isPosted(this.payment))) {
      // A posted payment can't be changed any more.
      if (text !== this.stored) await this.loading.tell(this.translate.instant('CRM_PAYMENT_POSTED_BEFORE'));
      return true;
    }
    const isStored = this.payment
      ? await this.odoo.objectupdate(this.DATA_MODEL, this.payment, values)
      : (this.payment = (await super.create(values)) as number);
    if (!isStored) return false;
    this.stored = text;
    const { lang, uid } = this.odoo.getContext();
    try {
      await runButton(this.odoo, this.DATA_MODEL, 'post', this.payment!, { ...this.context(), lang, uid }, 1);
    } catch (error) {
      if (!(await this.isPosted(this.payment!).catch(() => false))) throw error;
    }
    return true;
  }

  /** Whether an attempt has posted the payment although the response got lost. */
  private async isPosted(id: number): Promise<boolean> {
    const read = this.odoo.read<{ state: string }>(this.DATA_MODEL, [id], ['state']);
    const [payment] = await unlessRefused(read, []);
    return !!payment && payment.state !== 'draft';
  }
}
