import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { AppPagedResult, encodeQuery, toPagedResult } from '../catalogue/services/catalogue-query';
import { UserText } from '../core/dialogs/user-text';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { ItemViewState } from '../core/navigation/navigation-states';
import { OdooService } from '../core/server/odoo-service';
import { FieldList, Many2onePair } from '../core/server/records';
import { SaleLine } from '../shared/records/sale-line-facts';
import { SaleOrderFieldLists } from './sale-order-field-lists';

export type ProcedureFilter = 'all' | 'sent' | 'sale' | 'cancel';

/** Request for a page of the user's orders. */
export interface ProcedureQuery {
  fields?: { items: FieldList; pager: FieldList };
  filter?: ProcedureFilter;
  page?: number;
}

/** An order on the list of trips. */
export interface ProcedureItem {
  id: number;
  display_name: string;
  state: string | false;
  user_id: Many2onePair | false;
  date_order: string | false;
  validity_date: string | false;
  amount_total: number;
  product_id: { id: number; name: string | false; service_type: string | false; product_type: string | false }[];
  order_line: { id: number; product_id: { id: number; product_tmpl_id: Many2onePair | false }[] }[];
}

/** An order with the fields for its view. */
export interface ProcedureRecord {
  id: number;
  name: string;
  state: string | false;
  partner_id: Many2onePair | false;
  partner_invoice_id: Many2onePair | false;
  partner_shipping_id: Many2onePair | false;
  user_id: Many2onePair | false;
  payment_term_id: Many2onePair | false;
  payment_acquirer_id: Many2onePair | false;
  date_order: string | false;
  validity_date: string | false;
  client_order_ref: string | false;
  note: string | false;
  order_line: (SaleLine & { id: number; tax_id: { id: number; name: string | false }[] })[];
  amount_untaxed: number;
  amount_tax: number;
  amount_total: number;
  reservations_info: string | false;
  reservation_ids: number[] | false;
  /** Set by the page that opens the view: the data is fresh, so the view doesn't load it again. */
  firstTime?: boolean;
}

/** Navigation state of a page that shows one of the user's documents. */
export interface SaleDetailState {
  sale: unknown;
}

/** Reads and opens the user's own orders and documents. */
@Injectable({ providedIn: 'root' })
export class MyAccountDataService {
  private readonly odoo = inject(OdooService);
  private readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);

  /** Each order that has been read for its view. */
  readonly ordersRead = new Subject<ProcedureRecord>();

  getListMyAccount(): Promise<unknown> {
    return this.odoo.sendRequest('/app/my/home', {});
  }

  /** Reads a document and opens it at `url`. */
  async onQuoteDirectSelected(model: string, id: number, fields: FieldList, url: string): Promise<void> {
    const read = async (): Promise<SaleDetailState> => {
      const params = { model, id, fields: JSON.stringify(fields) };
      return { sale: JSON.parse(await this.odoo.sendRequest('/app/my/details', params)) };
    };
    const state = await this.nav.prepare(read);
    if (state) await this.navController.navigateForward(url, { state });
  }

  async getListMyProcedures(query: ProcedureQuery): Promise<AppPagedResult<ProcedureItem>> {
    const form = encodeQuery({ ...query });
    return toPagedResult(await this.odoo.sendRequestNormal('/app/user/procedures', form), { ...query });
  }

  async getProcedureItem(id: number): Promise<ProcedureRecord> {
    const query = { fields: { items: SaleOrderFieldLists.ProcedureViewFields, pager: [] }, id };
    const answer = await this.odoo.sendRequestNormal('/app/user/procedures', encodeQuery(query));
    const [order] = toPagedResult<ProcedureRecord>(answer, query).items;
    if (!order) throw new UserText();
    this.ordersRead.next(order);
    return order;
  }

  /** Opens an order; `itemsPages` are the ids of the list that contains it. */
  async onProcedureSelected(id: number | string, itemsPages: number[]): Promise<void> {
    const order = parseInt(String(id), 10);
    const record = await this.nav.prepare(() => this.getProcedureItem(order));
    if (!record) return;
    const state: ItemViewState<ProcedureRecord> = { preData: { ...record, firstTime: true }, itemsPages };
    await this.navController.navigateForward(`/app/myaccount/myprocedures-view/${order}`, { state });
  }
}
