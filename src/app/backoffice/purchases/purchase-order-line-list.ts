import { ChangeDetectionStrategy, Component, effect, inject, linkedSignal, untracked, viewChild } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from '../../core/dialogs/loading-service';
import { showMoney } from '../../core/language/show-money';
import { OdooService } from '../../core/server/odoo-service';
import { toIds } from '../../form/form-values';
import { missingFieldText } from '../../form/missing-field-text';
import { searchNames } from '../../form/search-names';
import { OrderLineFact } from '../../shared/records/order-line-card';
import { OrderLineCards } from '../common/orders/order-line-cards';
import { OrderLineList } from '../common/orders/order-line-list';
import { TaxList } from '../common/orders/tax-list';
import { getNewLine, PurchaseLine } from './purchase-line';
import { PurchaseLineForm } from './purchase-line-form';

/** The lines of a purchase. The form of a line replaces the list inside the page, so that the order stays visible. */
@Component({
  selector: 'crm-purchase-product-list',
  imports: [OrderLineCards, PurchaseLineForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (productEdit(); as line) {
      <app-purchase-line-form [line]="line" [order]="data()" [taxIds]="taxIds" (closed)="onClick_EditProduct($event)" />
    } @else {
      <app-order-line-cards [list]="this" />
    }
  `,
})
export class PurchaseOrderLineList extends OrderLineList<PurchaseLine> {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  readonly title = 'PURCHASES_DASHBOARD_ORDERS_TITLE';
  protected readonly taxField = 'taxes_id';

  protected readonly taxIds = new TaxList(() => {
    const type = 'purchase';
    return searchNames(this.odoo, 'account.tax', [['type_tax_use', '=', type]], { default_type_tax_use: type });
  });

  /** The line in the form. Reset when the order is opened again. */
  protected readonly productEdit = linkedSignal<unknown, PurchaseLine | undefined>({
    source: this.order_lines,
    computation: () => undefined,
  });
  private readonly form = viewChild(PurchaseLineForm);

  constructor() {
    super();
    effect(() => {
      if (this.canEdit()) untracked(() => this.taxIds.retry());
    });
  }

  protected getProducts(ids: number[]): Promise<PurchaseLine[]> {
    return this.crm.getPurchaseProductData(ids);
  }

  factsOf(line: PurchaseLine): OrderLineFact[] {
    return [
      { label: 'CRM_RESERVATION', value: line.reservation_id && line.reservation_id[1] },
      { label: 'CRM_SALE_ORDENLINE_TAX', value: this.getTaxes(line) || '--' },
      { label: 'CRM_SALE_ORDENLINE_SUBTOTAL', value: line.price_subtotal && showMoney(line.price_subtotal) },
    ].filter((fact): fact is OrderLineFact => !!fact.value);
  }

  onClick_Form(line?: PurchaseLine): void {
    // Without a vendor, the server would propose the price of another one.
    if (!line && !toIds(this.data().partner_id))
      return void this.loading.showError(missingFieldText(this.translate, 'PROJECT_GROUP_PARTNER'));
    this.productEdit.set(line ?? getNewLine(this.order_lines()!.getNewId()));
  }

  protected onClick_EditProduct(line?: PurchaseLine): void {
    if (line) this.order_lines()!.save(line, this.productEdit()!);
    this.productEdit.set(undefined);
    // The cards appear under the finger that has closed the form.
    this.bins.move();
  }

  /** Whether the form of a line has unsaved input. */
  hasChanges(): boolean {
    return !!this.form()?.hasChanges();
  }

  /** Saves the line in the form. Resolves with false if the form stays open because a field is missing. */
  async finish(): Promise<boolean> {
    if (!this.hasChanges()) return true;
    await this.form()!.save();
    return !this.productEdit();
  }
}
