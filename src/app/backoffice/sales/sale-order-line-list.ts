import { formatNumber } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { OrderLineFact } from '../../shared/order-line-card';
import { OrderLine } from '../common/line-changes';
import { OrderLineCards } from '../common/order-line-cards';
import { OrderLineList } from '../common/order-line-list';

export interface SaleOrderLine extends OrderLine {
  reservation_id?: Many2onePair | false;
  price_unit: number;
  price_increase: number;
  discount: number;
  price_subtotal: number;
}

const percent = (value: number) => `${formatNumber(value || 0, 'en-US', '1.2-2')}%`;

/** What a quotation or a sale consists of. */
@Component({
  selector: 'crm-product-list',
  imports: [OrderLineCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-order-line-cards [list]="this" />',
})
export class SaleOrderLineList extends OrderLineList<SaleOrderLine> {
  readonly title = 'CRM_SALE_ORDENLINE';
  protected readonly taxField = 'tax_id';

  protected getProducts(ids: number[]): Promise<SaleOrderLine[]> {
    return this.crm.getProductData(ids);
  }

  factsOf(line: SaleOrderLine): OrderLineFact[] {
    return [
      { label: 'CRM_RESERVATION', value: line.reservation_id && line.reservation_id[1] },
      { label: 'CRM_SALE_ORDENLINE_PRICEUNIT', value: showMoney(line.price_unit) },
      { label: 'CRM_SALE_ORDENLINE_PRICE_INCREASE', value: percent(line.price_increase) },
      { label: 'CRM_SALE_ORDENLINE_TAX', value: this.getTaxes(line) },
      { label: 'CRM_SALE_ORDENLINE_DIS', value: percent(line.discount) },
      { label: 'CRM_SALE_ORDENLINE_SUBTOTAL', value: showMoney(line.price_subtotal) },
    ].filter((fact): fact is OrderLineFact => !!fact.value);
  }

  onClick_Form(): void {
    // Comes with the form.
  }
}
