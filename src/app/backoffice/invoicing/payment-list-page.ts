/*
 * Supplies what the payment lists for customers and vendors have in common: fields, total, cards,
 * orders, filters and groups. `domain` selects the payments, either by the domain that the
 * navigation state brings along or by the `kind` of the subclass. `context` uses the same `kind`
 * to choose what is sent to the server with it, so a subclass sets both with one value. `card`
 * then turns a row into what the list shows.
 */
import { Directive } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { PaymentFilterState } from '../../core/navigation/navigation-states';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { paymentContexts } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { parseDomainText } from '../common/server/parse-domain-text';
import { stateBadge } from '../common/view/state-badge';
import { PaymentStatusPipe } from '../common/view/status-pipes';

/**
 * Empty texts, dates and relations arrive as `false`, which is why `card` checks them before it
 * formats them or takes the name from a pair.
 */
interface PaymentRow {
  id: number;
  name: string;
  partner_id: Many2onePair | false;
  journal_id: Many2onePair | false;
  payment_date: string | false;
  amount: number;
  state: string | false;
}

const total: ListSum = { field: 'amount', label: 'COMUN_TOTAL', isMoney: true };

/** Base of the payment lists for customers and vendors. */
@Directive()
export abstract class PaymentListPage extends BackOfficeListPage<PaymentRow, PaymentFilterState> {
  private readonly status = new PaymentStatusPipe();

  protected readonly model = 'account.payment';
  protected readonly fields = OdooFieldLists.PAYMENT_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'partner_id'];
  override readonly sums = [total];
  /**
   * The pipe that labels the badges also labels the groups by state, so both show the same words.
   */
  protected override readonly groupLabels = { state: this.status };
  protected override readonly ordersGroups = false;

  /** Whose payments the list shows when it isn't opened with a domain. */
  protected abstract readonly kind: keyof typeof paymentContexts;

  protected domain(): Domain {
    // `product` holds a domain here, not a product. It replaces the condition on `kind` instead of
    // adding to it, so the opener must send a complete domain. Without it, the kind `customer`
    // gives `[['partner_type', '=', 'customer']]`. The `{}` is for a page that was opened without
    // a state.
    const { product } = this.state ?? {};
    return product ? parseDomainText(product) : [['partner_type', '=', this.kind]];
  }

  protected override context() {
    // Later entries win: the context of the kind could replace `tz`, but not `bin_size`. With
    // `bin_size`, Odoo sends the size of a binary field instead of its content, which keeps the
    // rows small.
    return { tz: false, ...paymentContexts[this.kind], bin_size: true };
  }

  card(payment: PaymentRow): RecordCardData {
    // A payment without a name gets an empty title. Other empty values are passed on as `false`,
    // or as 0 for the amount, without being formatted.
    return {
      title: payment.name || '',
      subtitle: payment.partner_id && payment.partner_id[1],
      badge: stateBadge(payment.state, this.status),
      amount: payment.amount && showMoney(payment.amount),
      facts: [
        { icon: 'business-outline', label: 'CRM_JOURNAL', value: payment.journal_id && payment.journal_id[1] },
        {
          icon: 'calendar-outline',
          value: payment.payment_date && showDate(payment.payment_date, 'DD/MM/YYYY', true),
        },
      ],
    };
  }

  protected override orders(): ListOrderOption[] {
    return [
      ...byDate('payment_date'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ('CRM_COMUN_PARTNER', 'partner_id'),
    ];
  }

  /**
   * `payment_type` is the direction of the money and independent of the partner's type: a refund
   * paid to a customer is outbound. The filters for both directions therefore make sense in either
   * list.
   */
  protected override filters(): ListFilterOption[] {
    return [
      ...dateFilters('payment_date', ...recentDays),
      { name: 'CRM_AMOUNT_TO_PAY', domain: [['payment_type', '=', 'outbound']] },
      { name: 'CRM_AMOUNT_RECEIVABLE', domain: [['payment_type', '=', 'inbound']] },
      { name: 'CRM_TRANSFERS', domain: [['payment_type', '=', 'transfer']] },
      { name: 'CRM_SALE_INVOICES_STATUS_DRAFT', domain: [['state', '=', 'draft']] },
      { name: 'CRM_ACCOUNTED', domain: [['state', '=', 'posted']] },
      { name: 'CRM_SENDED', domain: [['state', '=', 'sent']] },
      { name: 'CRM_RECONCILED', domain: [['state', '=', 'reconciled']] },
      { name: 'CRM_INVOICE_TYPE_ADVANCE', domain: [['advance_ok', '=', true]] },
      ...dateFilters('payment_date', ...furtherDays),
    ];
  }

  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMMERCIAL_PARTNER', 'partner_id'),
      groupBy('CRM_JOURNAL', 'journal_id'),
      groupBy('CRM_PAYMENT_METHOD', 'payment_method_id'),
      groupBy('COMUN_STATUS', 'state'),
      groupBy('CRM_COMUN_COMPANY', 'company_id'),
      groupBy('CRM_PRODUCT_LABEL_REF', 'communication'),
      groupBy('COMUN_DATE', 'payment_date'),
    ];
  }
}
