import { OrderAmounts } from '../catalogue/checkout/onepage-data-service';
import { showMoney } from '../core/language/show-money';
import { RecordRow } from '../shared/records/record-rows';

/** The amounts of an order, from the subtotal to the total. */
export const amountRows = (order?: OrderAmounts): RecordRow[] =>
  order
    ? [
        { label: 'SALE_VIEW_LABEL_ORDENLINE_SUBTOTAL', value: showMoney(order.amount_untaxed) },
        { label: 'SALE_VIEW_LABEL_TAXED', value: showMoney(order.amount_tax) },
        { label: 'ONEPAGE_PAYMENT_LABEL_SERVICECOMMISSION', value: showMoney(order.amount_service_commission) },
        { label: 'SALE_VIEW_LABEL_TOTAL', value: showMoney(order.amount_total) },
      ]
    : [];
