/*
 * Lists `payment.transaction` records as cards in the back office. The page hands itself to
 * `app-back-office-list`, and its fields and overrides tell the inherited list logic what to read,
 * search, sum, sort, filter and group. `card` then turns a row into what is shown on screen. One
 * status pipe serves both the badge of a card and, through `groupLabels`, the groups by state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { stateBadge } from '../common/view/state-badge';
import { PaymentTransactionStatusPipe } from '../common/view/status-pipes';

/**
 * Odoo sends `false` for an empty relation, date or selection. A filled relation is a pair of id
 * and display text, which is why `card` takes element 1.
 */
interface TransactionRow {
  id: number;
  reference: string;
  create_date: string | false;
  acquirer_id: Many2onePair | false;
  partner_id: Many2onePair | false;
  amount: number;
  state: string | false;
}

const total: ListSum = { field: 'amount', label: 'COMUN_TOTAL', isMoney: true };

/** Online payments of customers, including failed ones. */
@Component({
  selector: 'app-payment-transaction-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class PaymentTransactionListPage extends BackOfficeListPage<TransactionRow> {
  /**
   * Must stay above `groupLabels`: class fields are initialized from top to bottom, and that field
   * reads this one.
   */
  private readonly status = new PaymentTransactionStatusPipe();

  readonly title = 'CRM_PAYMENT_TRANSACTIONS';
  protected readonly model = 'payment.transaction';
  protected readonly fields = OdooFieldLists.TRANSACTION_LIST_FIELDS;
  protected override readonly searchFields = ['reference', 'partner_id'];
  override readonly sums = [total];
  protected override readonly groupLabels = { state: this.status };
  protected override readonly ordersGroups = false;
  protected readonly viewRoute = '/app/sales/payment-transaction-view';

  /**
   * Adds no condition: in Odoo, an empty domain matches all records of the model.
   */
  protected domain(): Domain {
    return [];
  }

  /**
   * The `&&` chains pass empty values on without formatting them. A partner of `false` gives the
   * subtitle `false`, `[7, 'Ann']` gives 'Ann', and an amount of 0 stays the bare number 0 instead
   * of going through `showMoney`.
   */
  card(transaction: TransactionRow): RecordCardData {
    const { reference, create_date, acquirer_id, partner_id, amount, state } = transaction;
    return {
      title: reference || '',
      subtitle: partner_id && partner_id[1],
      badge: stateBadge(state, this.status),
      amount: amount && showMoney(amount),
      facts: [
        { icon: 'business-outline', label: 'CRM_JOURNAL', value: acquirer_id && acquirer_id[1] },
        { icon: 'calendar-outline', value: create_date && showDate(create_date, 'DD/MM/YYYY HH:mm:ss') },
      ],
    };
  }

  protected override orders(): ListOrderOption[] {
    return [
      ...byDate('create_date'),
      ...this.fromAToZ('CRM_PRODUCT_LABEL_REF', 'reference'),
      ...this.fromAToZ('CRM_COMMERCIAL_PARTNER', 'partner_id'),
    ];
  }

  /**
   * Both sets of periods are spread into one argument list, the recent ones first.
   */
  protected override filters(): ListFilterOption[] {
    return dateFilters('create_date', ...recentDays, ...furtherDays);
  }

  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMMERCIAL_PARTNER', 'partner_id'),
      groupBy('CRM_COMUN_ENTITY', 'acquirer_id'),
      groupBy('COMUN_STATUS', 'state'),
      groupBy('COMUN_DATE', 'create_date'),
    ];
  }
}
