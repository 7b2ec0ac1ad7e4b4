/*
 * Shows one `payment.transaction` record with its status, its details and the actions its state
 * allows. The page passes itself to `app-back-office-view`. `head` and `rows` are given the record
 * as a parameter, while `set_buttons` takes it from `data()`. A pressed button goes through the
 * inherited `change`, which gets the record and a function that sends the request with
 * `runButton`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { runButton } from '../common/server/run-button';
import { BackOfficeView } from '../common/view/back-office-view';
import { BackOfficeViewPage, RecordHead } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { stateBadge } from '../common/view/state-badge';
import { PaymentTransactionStatusPipe } from '../common/view/status-pipes';

/**
 * Relations, texts and dates can be `false`, Odoo's value for an empty field. `amount` and `fees`
 * are plain numbers, so `rows` formats them without a check and an amount of 0 is shown as money
 * too.
 */
interface TransactionRecord {
  id: number;
  reference: string;
  state: string | false;
  sale_order_id: Many2onePair | false;
  amount: number;
  currency_id: Many2onePair | false;
  fees: number;
  partner_id: Many2onePair | false;
  acquirer_id: Many2onePair | false;
  payment_token_id: Many2onePair | false;
  acquirer_reference: string | false;
  create_date: string | false;
  date_validate: string | false;
  state_message: string | false;
}

/** An online payment. If it is only authorized, its buttons capture or void it. */
@Component({
  selector: 'app-payment-transaction-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class PaymentTransactionViewPage extends BackOfficeViewPage<TransactionRecord> {
  private readonly status = new PaymentTransactionStatusPipe();

  readonly title = 'CRM_PAYMENT_TRANSACTION';
  readonly VIEW_MODEL = 'payment.transaction';
  protected readonly VIEW_FIELDS = OdooFieldLists.TRANSACTION_VIEW_FIELDS;

  protected override head({ reference, state }: TransactionRecord): RecordHead {
    return { title: reference, badge: stateBadge(state, this.status) };
  }

  /**
   * Returns no buttons while `data()` is empty or the state is anything but 'authorized'. The same
   * check narrows the type, so the handlers below can use `transaction` without testing it again.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const transaction = this.data();
    if (transaction?.state !== 'authorized') return [];
    // Read once while the buttons are built, so both handlers share this user id.
    const { uid } = this.odoo.getContext();
    const button = (label: string, method: string): ViewToolbarButton => ({
      label,
      ask: true,
      // Two functions are nested on purpose: the outer one runs on a press, the inner one is left
      // for `change` to call. Building the buttons therefore sends nothing. The `{}` is the
      // context argument, as these two methods get no extra context.
      handler: () =>
        this.change(transaction, () => runButton(this.odoo, this.VIEW_MODEL, method, transaction.id, {}, uid)),
    });
    return [
      button('CRM_PAYMENT_TRANSACTION_CAPTURE', 'action_capture'),
      button('CRM_PAYMENT_TRANSACTION_EMPTY', 'action_void'),
    ];
  }

  /**
   * The amount and its currency share one row. With `[3, 'EUR']` the value is the formatted
   * amount, a non-breaking space and 'EUR', so the two can't be split across lines. With a
   * currency of `false`, `filter(Boolean)` drops it and no space is left at the end.
   */
  protected rows(transaction: TransactionRecord): RecordRow[] {
    const { amount, currency_id, fees, create_date, date_validate } = transaction;
    return [
      this.linkRow('CRM_SALE_STATUS_SALE_ORDER', transaction.sale_order_id, '/app/sales/order-view'),
      {
        label: 'CRM_PAYMENT_TRANSACTION_AMOUNT',
        value: [showMoney(amount), currency_id && currency_id[1]].filter(Boolean).join('\u00a0'),
      },
      { label: 'CRM_PAYMENT_TRANSACTION_CHARGES', value: showMoney(fees) },
      this.linkRow('CRM_JOURNALENTRIES_PARTNER', transaction.partner_id, '/app/sales/client-view'),
      pairRow('CRM_COMUN_ENTITY', transaction.acquirer_id),
      pairRow('CRM_PAYMENT_TRANSACTION_PAYMENT_TOKEN', transaction.payment_token_id),
      { label: 'CRM_PAYMENT_TRANSACTION_BUYERS_REFERENCE', value: transaction.acquirer_reference },
      this.timeRow('CRM_DATE_CREATE', create_date),
      this.timeRow('CRM_DATE_VALIDATE', date_validate),
      { label: 'CRM_PAYMENT_TRANSACTION_MESSAGE', html: transaction.state_message },
    ];
  }
}
