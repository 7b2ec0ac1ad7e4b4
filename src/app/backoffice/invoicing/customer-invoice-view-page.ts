/*
 * Shows a customer invoice or refund with its product lines, totals and the steps that its state
 * allows. Validating, returning to draft and registering a payment are tied to states in `steps`.
 * Reservations and payments open as lists: the server is asked for an action first, and its domain
 * becomes the filter of the list. Registering a payment opens a form over the page and reloads the
 * invoice if a payment was attempted.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { showDate } from '../../core/language/show-date';
import { DomainState, PaymentFilterState } from '../../core/navigation/navigation-states';
import { RecordRow } from '../../shared/records/record-rows';
import { parseDomainText } from '../common/server/parse-domain-text';
import { BackOfficeView } from '../common/view/back-office-view';
import { DocumentTotal } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { RecordAction } from '../common/view/record-actions';
import { CustomerPaymentEditPage } from './customer-payment-edit-page';
import { InvoiceTypePipe } from './invoice-pipes';
import { InvoiceProductListComponent } from './invoice-product-list-component';
import { InvoiceRecord, InvoiceStep, InvoiceViewPage } from './invoice-view-page';

/** An action that the server returns to open related records. Its domain is a text. */
type PrintedAction = Partial<DomainState<string>>;

@Component({
  selector: 'app-invoice-view',
  imports: [BackOfficeView, InvoiceProductListComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-view [page]="this">
      @if (data(); as invoice) {
        <crm-invoice-product-list [data]="invoice" />
      }
    </app-back-office-view>
  `,
})
export class CustomerInvoiceViewPage extends InvoiceViewPage {
  private readonly dialogs = inject(DialogService);
  private readonly type = new InvoiceTypePipe();

  /**
   * Each step names the invoice states it belongs to: a draft can be validated, a cancelled
   * invoice set back to draft, and an open one paid. The initialiser calls `act` at once, so the
   * base class has to provide it before this field is set.
   */
  protected readonly steps: InvoiceStep[] = [
    {
      states: ['draft'],
      label: 'CRM_VALIDATE',
      run: (invoice) => this.change(invoice, () => this.press('action_invoice_open', invoice.id)),
    },
    { states: ['cancel'], label: 'CRM_DRAFT', run: this.act('action_invoice_draft') },
    { states: ['open'], label: 'CRM_REGISTERPAYMENT', run: ({ id }) => this.onClick_RegisterPayment(id) },
  ];

  /**
   * The user id is read anew on each call, so it follows the current session.
   */
  protected context() {
    return { journal_type: 'sale', type: 'out_invoice', uid: this.odoo.getContext().uid };
  }

  /**
   * The totals come from the invoice itself. The lists are requested when the user opens them.
   */
  protected override actions({ id, reservation_count, payment_count }: InvoiceRecord): RecordAction[] {
    return [
      {
        icon: 'calendar-outline',
        label: 'CRM_RESERVATIONS',
        total: reservation_count,
        open: () => this.onClick_Reservations(id),
      },
      {
        icon: 'cash-outline',
        label: 'SALES_DASHBOARD_PAYMENTS',
        total: payment_count,
        open: () => this.onClick_Payments(id),
      },
    ];
  }

  /**
   * For an ordinary invoice the value of the type row is false, as just a refund gets a text here;
   * the row is marked as optional.
   */
  protected rows(invoice: InvoiceRecord): RecordRow[] {
    const { type } = invoice;
    return [
      // A refund has the same rows, amounts and buttons as an invoice.
      { label: 'CRM_TYPE', value: type === 'out_refund' && String(this.type.transform(type)), optional: true },
      this.clientRow(invoice.partner_id),
      pairRow('CRM_PAYMENT_TERM', invoice.payment_term_id),
      { label: 'CRM_DATE_INVOICE', value: showDate(invoice.date_invoice, 'DD/MM/YYYY', true) },
      this.userRow(invoice.user_id),
      pairRow('CRM_SALETEAM', invoice.team_id),
      pairRow('CRM_CURRENCY', invoice.currency_id),
      { label: 'CRM_SOURCE_DOC', value: invoice.origin },
    ];
  }

  protected override totals(invoice: InvoiceRecord): DocumentTotal[] {
    // Compared with undefined below, not tested for being empty: a commission of 0 still gets its
    // line, while an invoice without the field has none. The total stays last in both cases.
    const commission = invoice.amount_service_commission;
    return [
      { label: 'CRM_AMOUNTUNTAXE', amount: invoice.amount_untaxed },
      { label: 'CRM_SALE_ORDENLINE_TAX', amount: invoice.amount_tax },
      { label: 'CRM_HANDLING_FEE', amount: invoice.amount_handling_fee },
      ...(commission === undefined ? [] : [{ label: 'CRM_SERVICE_COMMISSION', amount: commission }]),
      { label: 'COMUN_TOTAL', amount: invoice.amount_total },
    ];
  }

  /**
   * The form reports each attempt through onAttempt, which marks the page as outdated. If it is
   * closed without an attempt, the mark stays as it was, and an invoice that was up to date is not
   * loaded again.
   */
  private async onClick_RegisterPayment(invoice_id: number): Promise<void> {
    const options = { label: 'CRM_REGISTERPAYMENT', cssClass: 'form-page' };
    // Reload after a failed attempt too: the server may have stored the payment although the response got lost.
    const onAttempt = () => (this.isOutdated = true);
    await this.dialogs.ask(CustomerPaymentEditPage, { invoice_id, onAttempt }, options);
    if (this.isOutdated) await this.updateData();
  }

  /**
   * The reservation list gets a parsed domain, unlike the payment list, which gets the text.
   */
  private async onClick_Reservations(id: number): Promise<void> {
    const domain = await this.nav.prepare(async () => {
      // Request and parsing both run inside prepare, so an error in the text reaches it in the
      // same way as a failed request.
      const action = await this.press<PrintedAction>('action_view_reservations', id);
      // Gives nothing when the server returns no action or one without a domain. Then no list is
      // opened.
      return action?.domain && parseDomainText(action.domain);
    });
    if (domain) this.openList<DomainState>('/app/sales/reservations/false', { domain });
  }

  /** The list of payments parses the domain itself. */
  private async onClick_Payments(id: number): Promise<void> {
    const action = await this.nav.prepare(() => this.press<PrintedAction>('action_view_payments', id));
    // Without a domain the list would have no filter for this invoice, so it is not opened.
    if (action?.domain) this.openList<PaymentFilterState>('/app/sales/payments', { product: action.domain });
  }
}
