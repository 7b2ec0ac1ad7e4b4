import { formatNumber } from '@angular/common';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { OrderLineFact } from './order-line-card';

/** A line of a quotation or a sale. */
export interface SaleLine {
  name: string;
  reservation_id?: Many2onePair | false;
  price_unit: number;
  price_increase: number;
  discount: number;
  price_subtotal: number;
}

const percent = (value: number) => `${formatNumber(value || 0, 'en-US', '1.2-2')}%`;

/** The values on the card of a line. `taxes` holds the names of its taxes. */
export function saleLineFacts(line: SaleLine, taxes: string): OrderLineFact[] {
  return [
    { label: 'CRM_RESERVATION', value: line.reservation_id && line.reservation_id[1] },
    { label: 'CRM_SALE_ORDENLINE_PRICEUNIT', value: showMoney(line.price_unit) },
    { label: 'CRM_SALE_ORDENLINE_PRICE_INCREASE', value: percent(line.price_increase) },
    { label: 'CRM_SALE_ORDENLINE_TAX', value: taxes },
    { label: 'CRM_SALE_ORDENLINE_DIS', value: percent(line.discount) },
    { label: 'CRM_SALE_ORDENLINE_SUBTOTAL', value: showMoney(line.price_subtotal) },
  ].filter((fact): fact is OrderLineFact => !!fact.value);
}
