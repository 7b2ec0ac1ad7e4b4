/*
 * Holds what the views of a single `account.payment` have in common. A subclass supplies the
 * partner's row and `kind`, the key of the context that is sent along with an action. The toolbar
 * has one button that depends on the state, and its handler leads through `run` to `change` and
 * from there to the server.
 */
import { Directive } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { paymentContexts } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { runButton } from '../common/server/run-button';
import { BackOfficeViewPage, RecordHead } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { stateBadge } from '../common/view/state-badge';
import { PaymentStatusPipe } from '../common/view/status-pipes';

/**
 * Exported because subclasses need it as the parameter type of `partnerRow`.
 */
export interface PaymentRecord {
  id: number;
  name: string | false;
  state: string | false;
  partner_id: Many2onePair | false;
  journal_id: Many2onePair | false;
  amount: number;
  currency_id: Many2onePair | false;
  payment_date: string | false;
  payment_type: string | false;
  communication: string | false;
  advance_ok: boolean;
  advance_account_id: Many2onePair | false;
  payment_transaction_id: Many2onePair | false;
  observation: string | false;
}

/** Base of the payment views for customers and vendors. */
@Directive()
export abstract class PaymentViewPage extends BackOfficeViewPage<PaymentRecord> {
  /**
   * Created with `new` because the rows are built in code and call `transform` directly, not
   * through a template.
   */
  private readonly yesNo = new TrueFalsePipe();
  private readonly status = new PaymentStatusPipe();

  readonly VIEW_MODEL = 'account.payment';
  protected readonly VIEW_FIELDS = OdooFieldLists.PAYMENT_VIEW_FIELDS;
  protected override readonly decisiveFields = ['state', 'amount', 'partner_id'];
  /**
   * The type allows just the keys of `paymentContexts`, so a subclass with a kind that has no
   * context doesn't compile.
   */
  protected abstract readonly kind: keyof typeof paymentContexts;

  /** The row with the customer or vendor. */
  protected abstract partnerRow(payment: PaymentRecord): RecordRow;

  protected override head({ name, state }: PaymentRecord): RecordHead {
    return { title: name, badge: stateBadge(state, this.status) };
  }

  /**
   * `isDraft` is settled when the button is built, so its label and its method can't disagree. The
   * state 'draft' gives CRM_CONFIRM with `post`; any other value, such as 'posted' or `false`,
   * gives CRM_CANCEL with `cancel`. Without a loaded payment there is no button.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const payment = this.data();
    if (!payment) return [];
    const isDraft = payment.state === 'draft';
    const handler = () => this.run(isDraft ? 'post' : 'cancel', payment);
    return [{ label: isDraft ? 'CRM_CONFIRM' : 'CRM_CANCEL', ask: true, handler }];
  }

  /**
   * Some rows depend on the payment. The concept gets the value `false` while the state is
   * 'draft', even if `communication` is filled. The advance account needs `advance_ok` and a type
   * other than 'transfer': 'inbound' with `true` adds the row, 'transfer' with `true` spreads an
   * empty array and adds nothing.
   */
  protected rows(payment: PaymentRecord): RecordRow[] {
    const { state, amount, payment_date, communication, advance_ok, payment_type } = payment;
    return [
      this.partnerRow(payment),
      pairRow('CRM_JOURNAL_PAYMENT', payment.journal_id),
      { label: 'CRM_AMOUNT_TO_PAY', value: amount && showMoney(amount) },
      pairRow('CRM_CURRENCY', payment.currency_id),
      { label: 'CRM_DATE_PAYMENT', value: showDate(payment_date, 'DD/MM/YYYY', true) },
      { label: 'CRM_PAYMENT_CONCEPT', value: state !== 'draft' && communication, optional: true },
      { label: 'CRM_REGISTER_ADVANCES', value: this.yesNo.transform(advance_ok) },
      ...(payment_type !== 'transfer' && advance_ok
        ? [pairRow('CRM_SALE_ORDENLINE_ACCOUNT', payment.advance_account_id)]
        : []),
      pairRow('CRM_PAYMENT_TRANSACTION', payment.payment_transaction_id),
      { label: 'CRM_SALE_ORDENLINE_DESC', html: payment.observation },
    ];
  }

  /**
   * Looks up the user and the context at the time of the press. `kind` is set by the subclass,
   * whose fields are initialized after those of this class, so it can be read here but not in a
   * field initializer above.
   */
  private run(method: 'post' | 'cancel', payment: PaymentRecord): Promise<void> {
    const { uid } = this.odoo.getContext();
    const context = paymentContexts[this.kind];
    return this.change(payment, () => runButton(this.odoo, this.VIEW_MODEL, method, payment.id, context, uid));
  }
}
