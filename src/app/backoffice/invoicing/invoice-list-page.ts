/*
 * Supplies what the invoice lists for customers and vendors have in common: fields, sums, cards,
 * orders, filters and groups. Which invoices belong to the page is decided by `getInvoices`, which
 * follows the navigation state to a source document, to a client's domain or, without either, to
 * the `kind` of the subclass. For a source document it asks the server through the button
 * `action_view_invoice` and keeps the answer for as long as the same state object is in use.
 */
import { Directive } from '@angular/core';
import { DateUtils } from '../../core/language/date-utils';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { ClientFilterState, DocumentState } from '../../core/navigation/navigation-states';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { parseDomainText } from '../common/server/parse-domain-text';
import { runButton } from '../common/server/run-button';
import { stateBadge } from '../common/view/state-badge';
import { InvoiceTypePipe, SalesInvoiceStatusPipe } from './invoice-pipes';

/**
 * Odoo sends `false` for an empty text, date or relation, hence the unions. A relation that is set
 * comes as a pair of id and name, so index 1 is the text to show.
 */
interface InvoiceRow {
  id: number;
  display_name: string;
  partner_id: Many2onePair | false;
  date_invoice: string | false;
  user_id: Many2onePair | false;
  amount_total_signed: number;
  state: string | false;
}

/** Navigation state when the list is opened for an order or a client. */
type InvoiceListState = Partial<DocumentState> & ClientFilterState<Domain>;

/** The server returns `res_id` for a single invoice and `domain` for several. */
interface InvoiceAction {
  res_id?: number | false;
  domain?: Domain | string | false;
}

/** Base of the lists of customer invoices and vendor bills. Both include refunds. */
@Directive()
export abstract class InvoiceListPage extends BackOfficeListPage<InvoiceRow, InvoiceListState> {
  private readonly status = new SalesInvoiceStatusPipe();
  private readonly type = new InvoiceTypePipe();
  /** The domain that the server has returned for the order in `state`. */
  private document?: { state: InvoiceListState; domain: Domain };

  readonly title = 'SALES_DASHBOARD_INVOICES';
  protected readonly model = 'account.invoice';
  protected readonly fields = OdooFieldLists.INVOICE_LIST_FIELDS;
  protected override readonly searchFields = ['partner_id', 'number'];
  /**
   * The signed fields count refunds as negative, so a list that mixes both adds up to the net
   * value: an invoice of 100 and a refund of 30 give 70.
   */
  override readonly sums: ListSum[] = [
    { field: 'amount_total_signed', label: 'COMUN_TOTAL' },
    { field: 'residual_signed', label: 'CRM_AMOUNT_TO_PAY', isMoney: true },
  ];
  /**
   * Turns the codes of these fields into labels. `type` and `tipo_factura` can share a pipe
   * because its map holds the codes of both, such as `out_refund` and `debit_note`.
   */
  protected override readonly groupLabels = { state: this.status, type: this.type, tipo_factura: this.type };
  protected override readonly ordersGroups = false;

  /** The domain of the list when it isn't opened for an order or a client. */
  protected abstract readonly kind: Domain;
  /** Translation key for the role of an invoice's user. */
  protected abstract readonly userLabel: string;
  /** Translation key of the filter for refunds. */
  protected abstract readonly refundLabel: string;

  /** The domain of the invoices that the page was opened for. */
  protected async getInvoices(): Promise<Domain> {
    const { state, document } = this;
    // A document needs both its id and its model. If one is missing, the client's domain applies,
    // and without a client the `kind`. A page opened without any state ends up there too.
    if (!state?.dataid || !state.datamodel) return state?.client ?? this.kind;
    // Compared by identity: a new state object asks the server again, even if it names the same
    // order.
    if (document?.state === state) return document.domain;
    const domain = await this.askDocument(state.datamodel, state.dataid);
    // `state` was read before the request, so the domain is stored under the state it was asked
    // for, even if the page has moved on. If the request fails, this line isn't reached and the
    // next call asks again.
    this.document = { state, domain };
    return domain;
  }

  private async askDocument(model: string, id: number): Promise<Domain> {
    const context = { params: { model, _push_me: false }, show_sale: true };
    const { uid } = this.odoo.getContext();
    const action = await runButton<InvoiceAction>(this.odoo, model, 'action_view_invoice', id, context, uid);
    // Odoo joins the terms of a domain by AND, so the added term narrows `kind` to one invoice.
    // For `res_id` 42 the domain ends with `['id', '=', 42]`, and an invoice of another kind isn't
    // found.
    if (action?.res_id) return [...this.kind, ['id', '=', action.res_id]];
    // A `res_id` of `false` leads here. `length` covers both forms of the domain, text and array.
    // If the domain is missing or empty, or there is no action at all, `kind` is used.
    return action?.domain && action.domain.length ? parseDomainText(action.domain) : this.kind;
  }

  card(invoice: InvoiceRow): RecordCardData {
    // With `&&`, an empty field is passed on as `false` and an amount of zero as 0, so the
    // formatters only get real values.
    return {
      title: invoice.partner_id ? invoice.partner_id[1] : '',
      subtitle: invoice.display_name,
      badge: stateBadge(invoice.state, this.status),
      amount: invoice.amount_total_signed && showMoney(invoice.amount_total_signed),
      facts: [
        { icon: 'person-outline', label: this.userLabel, value: invoice.user_id && invoice.user_id[1] },
        {
          icon: 'calendar-outline',
          value: invoice.date_invoice && showDate(invoice.date_invoice, 'DD/MM/YY', true),
        },
      ],
    };
  }

  protected override orders() {
    return [
      ...byDate('date_invoice'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'number'),
      ...this.fromAToZ('CRM_COMUN_CLIENT', 'partner_id'),
      ...this.byTotal('amount_total_signed'),
    ];
  }

  /**
   * `uid` is the user whose own invoices can be selected. The filter for overdue invoices takes
   * its day when this method runs and compares with `<`, so an invoice due on that very day
   * doesn't match.
   */
  protected override filters(uid: number): ListFilterOption[] {
    // In the filters below, the prefix `&` joins just the two terms after it. A third term, as in
    // the filter for plain invoices, is joined by the AND that Odoo implies between terms.
    const isValidated: Domain[number] = ['state', 'in', ['open', 'paid']];
    return [
      { name: 'CRM_NOT_SENDED', domain: [['ebi_state', '=', 'draft']] },
      { name: 'CRM_SENDED', domain: [['ebi_state', '=', 'send']] },
      { name: 'CRM_AUTHORIZED', domain: [['ebi_state', '=', 'auth']] },
      { name: 'CRM_UNAUTHORIZED', domain: [['ebi_state', '=', 'noauth']] },
      { name: 'CRM_ANNULLED', domain: [['ebi_state', '=', 'cancel']] },
      { name: 'CRM_SALE_INVOICES_STATUS_DRAFT', domain: [['state', 'in', ['draft', 'proforma']]] },
      { name: 'CRM_SALE_INVOICES_STATUS_OPEN', domain: [['state', '=', 'open']] },
      { name: 'CRM_SALE_STATUS_CANCELED', domain: [['state', '=', 'cancel']] },
      {
        name: 'SALES_DASHBOARD_INVOICE',
        domain: ['&', isValidated, ['type', 'in', ['out_invoice', 'in_invoice']], ['tipo_factura', '=', 'invoice']],
      },
      { name: this.refundLabel, domain: ['&', isValidated, ['type', 'in', ['out_refund', 'in_refund']]] },
      ...dateFilters('date_invoice', ...recentDays),
      { name: 'CRM_DEBIT_NOTES', domain: ['&', isValidated, ['tipo_factura', '=', 'debit_note']] },
      { name: 'CRM_NOT_PAYED', domain: [['state', '=', 'open']] },
      { name: 'CRM_SALE_INVOICES_STATUS_PAID', domain: [['state', '=', 'paid']] },
      {
        name: 'CRM_EXPIRATION',
        domain: ['&', ['date_due', '<', DateUtils.getThisDayNoHour()], ['state', '=', 'open']],
      },
      { name: 'CRM_MYINVOICES', domain: [['user_id', '=', uid]] },
      { name: 'CRM_OUTSTANDING_ADVANCES', domain: [['has_outstanding_advance', '=', true]] },
      ...dateFilters('date_invoice', ...furtherDays),
    ];
  }

  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMMERCIAL_PARTNER', 'commercial_partner_id'),
      groupBy('CRM_FISCAL_POSITION', 'fiscal_position_id'),
      groupBy('CRM_PAYMENT_TERM', 'payment_term_id'),
      groupBy('CRM_TYPE', 'type'),
      groupBy('CRM_COMUN_ORIGEN', 'origin'),
      groupBy('CRM_COMUN_COMPANY', 'company_id'),
      groupBy('CRM_PROOF', 'tipo_factura'),
      groupBy('CRM_COMUN_SALEPERSON', 'user_id'),
      groupBy('COMUN_STATUS', 'state'),
      groupBy('CRM_SALETEAM', 'team_id'),
      groupBy('CRM_DATE_INVOICE', 'date_invoice'),
      groupBy('CRM_DATE_DUE', 'date_due'),
    ];
  }
}
