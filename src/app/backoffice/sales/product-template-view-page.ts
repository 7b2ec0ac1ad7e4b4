/*
 * Shows one product as a head with picture, a column of labelled rows and two links to its orders.
 * The inherited page class supplies the record and calls the overrides here; `getIds` then adds
 * two signals with order totals, which `actions` reads. Until those signals are attached the links
 * work without a total. Codes and flags pass through pipes that are called from code, and amounts
 * through `showMoney`, before they reach the rows.
 */
import { formatNumber } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, Signal } from '@angular/core';
import { PictureService } from '../../core/device/picture-service';
import { showMoney } from '../../core/language/show-money';
import { SaleFilterState } from '../../core/navigation/navigation-states';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { BackOfficeView } from '../common/view/back-office-view';
import { BackOfficeViewPage, RecordHead, ViewedRecord } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { RecordAction } from '../common/view/record-actions';
import { ProductTypePipe, PurchaseMethodTypePipe } from './product-pipes';

/**
 * Odoo sends `false` for an empty text or relation, hence the unions with `false`. The rows and
 * pipes have to cope with that value.
 */
interface ProductRecord extends ViewedRecord {
  display_name: string;
  sale_ok: boolean;
  purchase_ok: boolean;
  intercompany: boolean;
  type: string | false;
  default_code: string | false;
  categ_id: Many2onePair | false;
  list_price: number;
  employee_commission_percent: number;
  standard_price: number;
  company_id: Many2onePair | false;
  purchase_method: string | false;
  /** Numbers that load separately, after the product is shown. */
  counts?: Record<'purchases' | 'sales', Signal<RecordAction['total']>>;
}

/** A product with links to its sales and purchases. */
@Component({
  selector: 'app-product-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class ProductTemplateViewPage extends BackOfficeViewPage<ProductRecord> {
  private readonly pictures = inject(PictureService);
  /**
   * The three pipes are made with `new` because `rows` and `yesNoRow` call `transform` directly,
   * outside a template.
   */
  private readonly trueFalse = new TrueFalsePipe();
  private readonly productType = new ProductTypePipe();
  private readonly purchaseMethodType = new PurchaseMethodTypePipe();

  readonly title = 'CRM_COMUN_PRODUCT';
  readonly VIEW_MODEL = 'product.template';
  protected readonly VIEW_FIELDS = OdooFieldLists.PRODUCT_VIEW_FIELDS;

  /**
   * Returns a copy of the product with the signals of both totals. `readTotal` isn't awaited, so
   * slow counts don't hold up the product. The order of the field names has to match the
   * destructuring: the first result is taken as purchases, the second as sales.
   */
  protected override async getIds(product: ProductRecord): Promise<ProductRecord> {
    const [purchases, sales] = ['purchase_count', 'sales_count'].map((name) => this.readTotal(product.id, name));
    return { ...product, counts: { purchases, sales } };
  }

  protected override head({ id, display_name }: ProductRecord): RecordHead {
    const picture = this.pictures.getImageURL(id, this.VIEW_MODEL, 'image_small', 48, 48);
    return { title: display_name, picture, placeholder: 'item_image_error.png' };
  }

  /**
   * A total is null as long as `counts` is missing. Calling the signals reads their value at this
   * moment, so a number that arrives later shows only when this method runs again.
   */
  protected override actions({ id, counts }: ProductRecord): RecordAction[] {
    // Orders contain variants of the product.
    const ofProduct = ['product_id.product_tmpl_id', '=', id] as [string, string, number];
    // The base class of the sale lists uses `product` in place of its own `kind`, so the condition
    // on the state has to be part of this domain. Without it, drafts and cancelled orders of the
    // product would be listed too.
    const sales: SaleFilterState = { product: [['state', 'in', ['sale', 'done']], ofProduct] };
    const purchases: SaleFilterState = { product: [ofProduct, ['state', 'in', ['purchase', 'done']]] };
    return [
      {
        icon: 'card-outline',
        label: 'PURCHASES_TITLE',
        total: counts ? counts.purchases() : null,
        open: () => this.openList('/app/purchases/orders', purchases),
      },
      {
        icon: 'cart-outline',
        label: 'SALES_TITLE',
        total: counts ? counts.sales() : null,
        open: () => this.openList('/app/sales/quotations', sales),
      },
    ];
  }

  /**
   * The commission is formatted with a fixed locale and two decimals, whatever the user's
   * language: 12.5 gives "12.50", and a missing value gives "0.00".
   */
  protected rows(product: ProductRecord): RecordRow[] {
    return [
      this.yesNoRow('CRM_PRODUCT_LABEL_SALEOK', product.sale_ok),
      this.yesNoRow('CRM_PRODUCT_LABEL_PURCHASEOK', product.purchase_ok),
      this.yesNoRow('INTERCOMPANY', product.intercompany),
      { label: 'CRM_PRODUCT_LABEL_TYPE', value: String(this.productType.transform(product.type)) },
      { label: 'CRM_PRODUCT_LABEL_REF_INTERNAL', value: product.default_code },
      pairRow('CRM_PRODUCT_LABEL_CATEGORY', product.categ_id),
      { label: 'CRM_PRODUCT_LABEL_PRICE', value: showMoney(product.list_price) },
      {
        label: 'CRM_SALE_EMPLOYEE_COMMISSION_PERCENT',
        value: formatNumber(product.employee_commission_percent || 0, 'en-US', '1.2-2'),
      },
      { label: 'CRM_PRODUCT_LABEL_STANPRICE', value: showMoney(product.standard_price) },
      pairRow('CRM_COMUN_COMPANY', product.company_id),
      {
        label: 'CRM_PRODUCT_PURCHASE_INVOICE_CONTROL',
        value: String(this.purchaseMethodType.transform(product.purchase_method)),
      },
    ];
  }

  /**
   * `!!` limits the style to `state_true` or `state_false`. A flag that is undefined would
   * otherwise give `state_undefined`.
   */
  private yesNoRow(label: string, flag: boolean): RecordRow {
    return { label, badges: [{ text: this.trueFalse.transform(flag), style: `state_${!!flag}` }] };
  }
}
