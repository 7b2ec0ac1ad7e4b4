/*
 * Lists purchase orders and tells the shared list page which fields to read, which routes to open
 * and which records to ask for. The navigation state decides whether the list covers one product,
 * one partner or orders in general.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SaleFilterState } from '../../core/navigation/navigation-states';
import { Domain } from '../../core/server/records';
import { BackOfficeList } from '../common/list/back-office-list';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { PurchaseDocumentListPage } from './purchase-document-list-page';

@Component({
  selector: 'app-order-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class PurchaseOrderListPage extends PurchaseDocumentListPage<SaleFilterState> {
  readonly title = 'PURCHASES_DASHBOARD_ORDERS_TITLE';
  protected readonly fields = OdooFieldLists.PURCHASE_ORDER_LIST_FIELDS;
  protected readonly viewRoute = '/app/purchases/order-view';
  override readonly editRoute = '/app/purchases/order-edit';
  override readonly addRoute = '/app/purchases/order-add';

  protected domain(): Domain {
    const { product, client } = this.state ?? {};
    // A product's value is already a complete domain and wins over `client` if both are given.
    if (product) return product;
    // `child_of` also matches the contacts below the partner. The state condition applies only
    // when neither a product nor a client was passed.
    return client ? [['partner_id', 'child_of', client]] : [['state', 'not in', ['draft', 'sent', 'confirmed']]];
  }

  protected override context(): Record<string, unknown> {
    // Spread first, so that these two flags win over inherited keys of the same name.
    return { ...super.context(), show_purchase: true, purchase: true };
  }
}
