/*
 * Defines the fields of a purchase line and builds an unsaved one with starting values.
 */
import { environment } from '../../../environments/environment';
import { Many2onePair } from '../../core/server/records';
import { OrderLine } from '../common/orders/line-changes';

export interface PurchaseLine extends OrderLine {
  reservation_id?: Many2onePair | false;
  product_qty: number;
  price_unit: number;
  price_subtotal?: number;
  /** Missing in new lines. */
  date_planned?: string;
}

/**
 * The starting quantity stands in both `product_uom_qty` and `product_qty`, so a change to it has
 * to touch both.
 */
export const getNewLine = (id: number): PurchaseLine => ({
  id,
  add: true,
  analytic_tag_ids: [],
  customer_lead: 0,
  discount: 0,
  layout_category_id: false,
  price_unit: 1,
  product_id: 0,
  name: '',
  product_uom: environment.purchaseUnit,
  product_uom_qty: 1,
  product_qty: 1,
  sequence: 10,
  route_id: false,
  taxes_id: [],
});
