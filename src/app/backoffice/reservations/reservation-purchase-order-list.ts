/*
 * Shows the purchase orders of one reservation as cards, with the amounts below a line in each
 * card. The ids from the `data` input feed `orders`, which loads the records, and `products` holds
 * what the template shows. The two are separate so that cards stay on screen during a reload of
 * the same reservation. After a failed load the template shows no cards, even if `products` still
 * has earlier ones.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { OdooService } from '../../core/server/odoo-service';
import { Many2onePair } from '../../core/server/records';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { ListState } from '../common/view/list-state';
import { RelatedList } from '../common/view/related-list';
import { stateBadge } from '../common/view/state-badge';
import { PurchasesStatusPipe } from '../common/view/status-pipes';
import { ReservationCard } from './reservation-card';
import { ReservationRecord } from './reservation-record';

/**
 * `customer_id` can be a pair or plain text, and `rowsOf` handles both. Fields that may be empty
 * have `false` in their type.
 */
interface PurchaseOrder {
  id: number;
  name: string;
  state: string | false;
  date_order: string | false;
  partner_id: Many2onePair | false;
  date_planned: string | false;
  origin: string | false;
  customer_id: Many2onePair | string | false;
  reservation_name: string | false;
  amount_untaxed: number;
  amount_total: number;
}

/**
 * Has to name each property of `PurchaseOrder` except `id`, which Odoo returns without being
 * asked. The type given to `read` isn't checked at run time, so a name missing here would leave
 * its property undefined without a compile error.
 */
const fields = [
  ...['name', 'state', 'date_order', 'partner_id', 'date_planned', 'origin', 'customer_id', 'reservation_name'],
  ...['amount_untaxed', 'amount_total'],
];

/** The purchase orders for a reservation. */
@Component({
  selector: 'crm-purchase-order-list',
  imports: [InfoBoxComponent, ListState, RecordRows, ReservationCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (order of orders.failed() ? [] : products(); track order.id) {
      <app-reservation-card [name]="order.name" [badge]="badgeOf(order)" [rows]="rowsOf(order)">
        <hr />
        <app-record-rows ruled class="amounts" [rows]="amountsOf(order)" />
      </app-reservation-card>
    }
    <app-list-state [list]="orders" [shown]="products()">
      <app-info-box iconName="reload-outline" [msgText]="'COMUN_LOADING_DATA' | translate" />
    </app-list-state>
  `,
  styles: `
    hr {
      height: 1px;
      margin: 10px 0 0;
      background: var(--app-line);
    }
  `,
})
export class ReservationPurchaseOrderList {
  private readonly odoo = inject(OdooService);
  private readonly status = new PurchasesStatusPipe();

  readonly data = input.required<ReservationRecord>();

  /** A new array after each load of the reservation, which reloads the orders. */
  private readonly ids = computed(() => this.data().purchase_order_ids);
  protected readonly orders = new RelatedList(this.ids, (ids) =>
    this.odoo.read<PurchaseOrder>('purchase.order', ids, fields, true),
  );
  /** Keeps the earlier orders visible while those of the same reservation reload. */
  protected readonly products = linkedSignal<
    { reservation: number; read?: readonly PurchaseOrder[] },
    readonly PurchaseOrder[] | undefined
  >({
    // Ties the orders to the id of their reservation, because `before.source` is what tells the
    // computation where the earlier value came from.
    source: () => ({ reservation: this.data().id, read: this.orders.entries() }),
    // Suppose two orders of reservation 5 are on screen. When it loads again, `read` is undefined
    // and the earlier id is also 5, so both orders stay. If reservation 6 comes instead, the ids
    // differ and the result is undefined until its own orders arrive. An empty array isn't
    // undefined, so it does replace the earlier orders. In the first run `before` is undefined,
    // hence the `?.`.
    computation: ({ reservation, read }, before) =>
      read ?? (before?.source.reservation === reservation ? before.value : undefined),
  });

  protected badgeOf({ state }: PurchaseOrder) {
    return stateBadge(state, this.status);
  }

  /**
   * `time` leaves `false` alone, so an empty date gives a row without a value. A customer such as
   * [12, 'Customer A'] gives 'Customer A', while plain text or `false` passes through unchanged.
   */
  protected rowsOf(order: PurchaseOrder): RecordRow[] {
    const { partner_id, date_order, date_planned, customer_id } = order;
    const time = (date: string | false) => date && showDate(date, 'DD/MM/YY HH:mm:ss');
    return [
      { label: 'CRM_COMUN_PARTNER', value: partner_id && partner_id[1], optional: true },
      { label: 'CRM_DATE_ORDER', value: time(date_order), optional: true },
      { label: 'CRM_DATE_PLANNED', value: time(date_planned), optional: true },
      { label: 'CRM_SOURCE_DOC', value: order.origin },
      { label: 'SALES_DASHBOARD_CUSTOMER', value: Array.isArray(customer_id) ? customer_id[1] : customer_id },
      { label: 'CRM_RESERVATIONS', value: order.reservation_name },
    ];
  }

  /**
   * Separate from `rowsOf` because the template puts these rows into a second list below the line.
   */
  protected amountsOf({ amount_untaxed, amount_total }: PurchaseOrder): RecordRow[] {
    return [
      { label: 'CRM_AMOUNTUNTAXE', value: showMoney(amount_untaxed) },
      { label: 'SALE_VIEW_LABEL_TOTAL', value: showMoney(amount_total) },
    ];
  }
}
