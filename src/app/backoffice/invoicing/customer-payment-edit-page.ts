import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { EditForm } from '../../form/edit-form';
import { FormSection } from '../../form/form-field';
import { Values } from '../../form/form-values';
import { tellMissing } from '../common/missing-field';
import { runButton } from '../common/run-button';
import { PaymentEditPage } from './payment-edit-page';

/** The form of a customer's payment. As a dialog it takes the payment of an open invoice, and closes once that is posted. */
@Component({
  selector: 'app-payment-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class CustomerPaymentEditPage extends PaymentEditPage {
  /** The invoice that is paid; it tells who pays. */
  readonly invoice_id = input<number>();
  /** Hears of each attempt to pay it. */
  readonly onAttempt = input<() => void>();
  /** The payment of the invoice, once the server has it: what it refuses to post is not paid a second time. */
  private payment?: number;

  private readonly client = this.partner('CRM_COMUN_CLIENT', 'customer');
  /** A new payment begins with the first journal. */
  private readonly others = this.facts(() => !this.id);
  private readonly shownSections = computed((): FormSection[] => [
    { fields: this.invoice_id() ? this.others : [this.client, ...this.others] },
  ]);

  get sections(): readonly FormSection[] {
    return this.shownSections();
  }

  protected getDefault(): Promise<Values> {
    const invoice = this.invoice_id();
    return invoice ? this.crm.getDefaultEditSalesPaymentForInvoice(invoice) : this.crm.getDefaultEditSalesPayment();
  }

  protected override context(): Record<string, unknown> {
    const invoice = this.invoice_id();
    return invoice ? this.crm.getPaymentContext(invoice) : {};
  }

  protected override complete(values: Values): Values {
    const payment = super.complete(values);
    if (!this.invoice_id()) return payment;
    // The server finds them out by the invoice.
    return { ...payment, payment_difference_handling: undefined, invoice_ids: undefined, state: undefined };
  }

  /** What became of a payment that the server has is looked up. */
  protected override isAdding(): boolean {
    return super.isAdding() && !this.payment;
  }

  protected override async create(values: Values): Promise<unknown> {
    if (!this.invoice_id()) return super.create(values);
    if (!values['partner_id']) throw tellMissing(this.translate, this.client.label);
    this.onAttempt()?.();
    if (this.payment && (await this.isPosted(this.payment))) return true;
    const isStored = this.payment
      ? await this.odoo.objectupdate(this.DATA_MODEL, this.payment, values)
      : (this.payment = (await super.create(values)) as number);
    if (!isStored) return false;
    const { lang, uid } = this.odoo.getContext();
    await runButton(this.odoo, this.DATA_MODEL, 'post', this.payment!, { ...this.context(), lang, uid }, 1);
    return true;
  }

  /** Whether an earlier attempt has succeeded although its answer never came. */
  private async isPosted(id: number): Promise<boolean> {
    const [payment] = await this.odoo.read<{ state: string }>(this.DATA_MODEL, [id], ['state']);
    return !!payment && payment.state !== 'draft';
  }
}
