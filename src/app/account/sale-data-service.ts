import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OdooService } from '../core/server/odoo-service';
import { Many2onePair } from '../core/server/records';
import { SaleOrderFieldLists } from './sale-order-field-lists';

interface Line {
  id: number;
  tax_id: number[] | Many2onePair[];
}

interface SaleOrder {
  name: string;
  order_line: number[];
  payment_acquirer_id: Many2onePair | false;
  ids?: { orderLines?: Line[]; transaction?: { state: string }; acquirer?: object };
}

interface Pricelist {
  item_ids: number[];
  ids?: { item_ids?: object[] };
}

/** The customers, users and teams to choose from on a document. */
export interface SalesLists {
  customer?: Many2onePair[];
  user?: Many2onePair[];
  team?: Many2onePair[];
}

/** Reads all lists in parallel. After a failure, some lists may be missing. */
export async function readSalesLists(odoo: OdooService): Promise<SalesLists> {
  const lists: SalesLists = {};
  const read = async (list: keyof SalesLists, model: string, args: unknown[] = []) => {
    lists[list] = await odoo.callList(model, 'name_search', [], { name: '', args, operator: 'ilike', limit: 0 });
  };
  const reads = [read('customer', 'res.partner', [['customer', '=', true]]), read('user', 'res.users')];
  await Promise.all([...reads, read('team', 'crm.team')]).catch(() => undefined);
  return lists;
}

/** Completes orders and price lists with related records, which it stores in `ids`. */
@Injectable({ providedIn: 'root' })
export class SaleDataService {
  private readonly odoo = inject(OdooService);
  private readonly navController = inject(NavController);

  /** Returns null without an order. Resolves with null when related records can't be read. */
  getSalesIds(order?: SaleOrder | null): Promise<SaleOrder | null> | null {
    if (!order) return null;
    const ids: NonNullable<SaleOrder['ids']> = (order.ids = {});
    const acquirer = order.payment_acquirer_id ? [order.payment_acquirer_id[0]] : [];
    const texts = ['pending_msg', 'done_msg', 'cancel_msg', 'error_msg'];
    const reads = [
      this.odoo
        .read<Line>('sale.order.line', order.order_line, SaleOrderFieldLists.SaleLineFields, true)
        .then((lines) => {
          ids.orderLines = lines;
          for (const line of lines) this.nameTaxes(line);
        }),
      this.odoo
        .searchRead<{ state: string }>('payment.transaction', [['reference', '=', order.name]], ['state'], 0, true)
        .then(({ records }) => (ids.transaction = records[0])),
      this.odoo.read<object>('payment.acquirer', acquirer, texts, true).then(([record]) => (ids.acquirer = record)),
    ];
    return Promise.all(reads).then(
      () => order,
      () => null,
    );
  }

  /** Returns null without a price list. Resolves with null when its prices can't be read. */
  getSalesPriceListIds(pricelist?: Pricelist | null): Promise<Pricelist | null> | null {
    if (!pricelist) return null;
    pricelist.ids = {};
    const read = this.odoo.read<object>(
      'product.pricelist.item',
      pricelist.item_ids,
      SaleOrderFieldLists.PricelistItemFields,
    );
    return read.then(
      (item_ids) => Object.assign(pricelist, { ids: { item_ids } }),
      () => null,
    );
  }

  getSalesListIds(): Promise<SalesLists> {
    return readSalesLists(this.odoo);
  }

  onQuotationSelected(id: number | string): void {
    void this.navController.navigateForward(`/app/sales/quotation-view/${parseInt(String(id), 10)}`);
  }

  /** The view of a quotation also shows orders. */
  onSaleSelected(id: number | string): void {
    this.onQuotationSelected(id);
  }

  /** Replaces the ids of taxes by pairs with names, while the caller goes on. If that fails, the ids stay. */
  private nameTaxes(line: Line): void {
    this.odoo.callList<Many2onePair>('account.tax', 'name_get', [line.tax_id], {}, true).then(
      (taxes) => (line.tax_id = taxes),
      () => undefined,
    );
  }
}
