/*
 * Shows the lines of a sales document as cards and lets the user add or edit one in a dialog. A
 * tap runs through onClick_Form: a given line first gets its missing price fields from the server,
 * while a new one is built locally with an id from the change tracker. The dialog then works on a
 * copy, and its answer goes back to the same tracker, which is what order_lines() returns. Taxes
 * for the cards come from the base class.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { DialogService } from '../../core/dialogs/dialog-service';
import { UserText } from '../../core/dialogs/user-text';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { OdooService } from '../../core/server/odoo-service';
import { Values } from '../../form/form-values';
import { OrderLineFact } from '../../shared/records/order-line-card';
import { saleLineFacts } from '../../shared/records/sale-line-facts';
import { OrderLineCards } from '../common/orders/order-line-cards';
import { OrderLineList } from '../common/orders/order-line-list';
import { SALE_LINE_PRICED_FIELDS } from './sale-line-onchange';
import { getNewLine, SaleOrderLine } from './sale-order-line';
import { SaleOrderLineEditor } from './sale-order-line-editor';

/** The lines of a quotation or a sale. */
@Component({
  selector: 'crm-product-list',
  imports: [OrderLineCards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-order-line-cards [list]="this" />',
})
export class SaleOrderLineList extends OrderLineList<SaleOrderLine> {
  private readonly odoo = inject(OdooService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly dialogs = inject(DialogService);
  /** The user may close the loading overlay and tap on another line. */
  private readonly openings = new LatestLoad();

  readonly title = 'CRM_SALE_ORDENLINE';
  protected readonly taxField = 'tax_id';

  protected getProducts(ids: number[]): Promise<SaleOrderLine[]> {
    return this.crm.getProductData(ids);
  }

  factsOf(line: SaleOrderLine): OrderLineFact[] {
    return saleLineFacts(line, this.getTaxes(line));
  }

  async onClick_Form(line?: SaleOrderLine): Promise<void> {
    // Without a change tracker there is no id for a new line and nowhere to save, so the tap does
    // nothing.
    const changes = this.order_lines();
    if (!changes) return;
    // Comes before the branch because a new line never passes through run(), so tapping it
    // couldn't otherwise overtake a line that is still loading.
    this.openings.drop();
    const productEdit = line
      ? await this.nav.prepare(() => this.openings.run(() => this.complete(line)))
      : getNewLine(changes.getNewId());
    // Two results end the tap without a dialog: no line at all, or the marker that this load was
    // overtaken.
    if (!productEdit || productEdit === overtaken) return;
    const label = productEdit.add ? 'CRM_SALE_ORDENLINE_ADD' : 'CRM_SALE_ORDENLINE_EDIT';
    // The dialog gets a deep copy, so input that the user abandons never reaches the line in the
    // list.
    const answer = await this.dialogs.ask<{ productEdit?: SaleOrderLine }>(
      SaleOrderLineEditor,
      { data: this.data(), productEdit: structuredClone(productEdit) },
      { label, cssClass: 'form-page' },
    );
    // The tracker receives the edited line first and the line from before the dialog second. An
    // answer without a line changes nothing.
    if (answer?.productEdit) changes.save(answer.productEdit, productEdit);
  }

  /** Loads the fields that the price of a stored line depends on, but which the list doesn't read. */
  private async complete(line: SaleOrderLine): Promise<SaleOrderLine> {
    // Tests for the key and not for the value, so a field that was read as false or 0 counts as
    // present and isn't loaded again.
    const missing = SALE_LINE_PRICED_FIELDS.filter((name) => !(name in line));
    // An added line has no record on the server yet, so there is nothing to read for it.
    if (line.add || !missing.length) return line;
    const [rest] = await this.odoo.read<Values>('sale.order.line', [line.id], missing, true);
    // The line is spread last, so its own values win over those just read, and edits not yet
    // stored survive. An empty answer rejects, so no dialog opens with incomplete prices.
    return rest ? { ...rest, ...line } : Promise.reject(new UserText());
  }
}
