/*
 * Adapts the shared purchase edit page to requests for quotation, using the same template and line
 * list as the order page but its own fields and defaults.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Domain } from '../../core/server/records';
import { EditForm } from '../../form/edit-form';
import { Values } from '../../form/form-values';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { PurchaseEditPage } from './purchase-edit-page';
import { PurchaseOrderLineList } from './purchase-order-line-list';

@Component({
  selector: 'app-quotation-edit',
  imports: [EditForm, PurchaseOrderLineList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './purchase-edit-page.html',
})
export class PurchaseQuotationEditPage extends PurchaseEditPage {
  readonly title = this.id ? 'PURCHASES_DASHBOARD_QUOTATION_EDIT' : 'PURCHASES_DASHBOARD_QUOTATION_CREATE';
  protected readonly DATA_FIELDS = OdooFieldLists.PURCHASE_QUOTATION_EDIT_FIELDS;
  /**
   * Adds no conditions to the choice of vendor, unlike the order page, which accepts only
   * suppliers without a parent.
   */
  protected readonly providers: Domain = [];

  protected getDefault(): Promise<Values> {
    return this.crm.getDefaultEditPurchaseQuotation();
  }
}
