/*
 * Adapts the shared purchase edit page to orders by supplying its title, fields, vendor
 * conditions, default values and locking rule.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { EditForm } from '../../form/edit-form';
import { Values } from '../../form/form-values';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { PurchaseEditPage } from './purchase-edit-page';
import { PurchaseOrderLineList } from './purchase-order-line-list';

@Component({
  selector: 'app-order-edit',
  imports: [EditForm, PurchaseOrderLineList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './purchase-edit-page.html',
})
export class PurchaseOrderEditPage extends PurchaseEditPage {
  /**
   * Chosen once while the instance is built, so `id` must already be set by then; a later change
   * to it leaves the title as it is.
   */
  readonly title = this.id ? 'PURCHASES_DASHBOARD_ORDER_EDIT' : 'PURCHASES_DASHBOARD_ORDER_CREATE';
  protected readonly DATA_FIELDS = OdooFieldLists.PURCHASE_ORDER_EDIT_FIELDS;
  protected override readonly missingFieldsMessage = 'COMUN_SAVE_DATA_ERROR';
  protected readonly providers: Domain = [
    ['supplier', '=', true],
    ['parent_id', '=', false],
  ];

  protected getDefault(): Promise<Values> {
    return this.crm.getDefaultEditPurchaseOrder();
  }

  /** With a value in `requisition`, which only some servers have, an order stays editable. */
  protected override isLocked(order: Values): boolean {
    // The inherited rule is asked first, and a requisition can only lift its lock: true with a
    // filled `requisition` gives false, but false stays false.
    return super.isLocked(order) && !order['requisition'];
  }
}
