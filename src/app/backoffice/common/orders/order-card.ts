import { PipeTransform } from '@angular/core';
import { showDate } from '../../../core/language/show-date';
import { Many2onePair } from '../../../core/server/records';
import { RecordCardData } from '../list/record-card';
import { stateBadge } from '../view/state-badge';

/** The fields of a sale or purchase order in a list. */
export interface OrderRow {
  id: number;
  name: string;
  date_order: string | false;
  partner_id: Many2onePair | false;
  amount_total: number;
  state: string | false;
}

/** The card of an order. `status` translates its state. */
export const orderCard = (order: OrderRow, status: PipeTransform, total: string | false): RecordCardData => ({
  title: order.name,
  subtitle: order.partner_id && order.partner_id[1],
  badge: stateBadge(order.state, status),
  amount: total,
  facts: [
    {
      icon: 'calendar-outline',
      value: order.date_order && showDate(order.date_order, 'DD/MM/YYYY HH:mm:ss'),
    },
  ],
});
