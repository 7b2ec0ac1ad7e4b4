/*
 * Describes one list of products that serves two routes, and leaves loading and drawing to the
 * inherited page class and the list component. The URL of the navigation that creates the page
 * decides once between products to sell and products to buy, and that choice sets both the title
 * and the base domain. Each row that is read becomes a card, while the overrides supply the search
 * fields, sorting, filters and grouping on offer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PictureService } from '../../core/device/picture-service';
import { showMoney } from '../../core/language/show-money';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { groupBy } from '../common/list/list-options';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';

/**
 * A relation is a pair of id and name, or `false` when it is empty.
 */
interface ProductRow {
  id: number;
  display_name: string;
  company_id: Many2onePair | false;
  qty_available: number;
  uom_id: Many2onePair | false;
  list_price: number;
}

/** Products for sale at "/sales/products", products to buy at "/purchases/products". */
@Component({
  selector: 'app-product-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class ProductTemplateListPage extends BackOfficeListPage<ProductRow> {
  private readonly pictures = inject(PictureService);
  /**
   * `currentNavigation()` is null once a navigation has ended, so the page must be created during
   * one, or this line throws. The flag doesn't follow later URL changes. It has to stay above
   * `title`, whose initializer reads it.
   */
  private readonly product_sale = inject(Router).currentNavigation()!.finalUrl!.toString().includes('/sales/products');

  readonly title = this.product_sale ? 'CRM_PRODUCTS_SALABLE' : 'CRM_PRODUCTS_SHOPPING';
  protected readonly model = 'product.template';
  protected readonly fields = OdooFieldLists.PRODUCT_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'default_code'];
  protected override readonly ordersGroups = false;
  protected readonly viewRoute = '/app/purchases/product-view';

  protected domain(): Domain {
    return [[this.product_sale ? 'sale_ok' : 'purchase_ok', '=', 1]];
  }

  /**
   * A quantity of 5 with the unit "kg" reads "5 kg", joined by a no-break space so that the two
   * stay on one line. A price of 0 is passed on as 0 without being formatted, because `&&` stops
   * there.
   */
  card(product: ProductRow): RecordCardData {
    const unit = product.uom_id ? product.uom_id[1] : this.translate.instant('CRM_PRODUCT_LABEL_UNIT');
    return {
      picture: this.pictures.getImageURL(product.id, this.model, 'image_small', 48, 48),
      placeholder: 'item_image_error.png',
      title: product.display_name,
      subtitle: product.company_id && product.company_id[1],
      amount: product.list_price && showMoney(product.list_price),
      facts: [
        {
          icon: 'basket-outline',
          label: 'CRM_PRODUCT_LABEL_AVAILABLE',
          value: `${product.qty_available || 0}\u00a0${unit}`,
        },
      ],
    };
  }

  protected override orders(): ListOrderOption[] {
    // The server computes `display_name` at each read, and can't sort by it.
    return this.fromAToZ('CRM_COMUN_NAME', 'name');
  }

  /**
   * Odoo leaves out archived records unless the domain names `active`, so that filter has to do
   * so. Exhausted stock skips services and `consu`, while negative stock looks at the quantity
   * alone: a `product` with -2 matches both.
   */
  protected override filters(): ListFilterOption[] {
    return [
      { name: 'CRM_SERVICES', domain: [['type', '=', 'service']] },
      { name: 'CRM_PRODUCTS', domain: [['type', 'in', ['consu', 'product']]] },
      { name: 'CRM_CANBESOLD', domain: [['sale_ok', '=', 1]] },
      { name: 'CRM_CANBEPURCHASED', domain: [['purchase_ok', '=', 1]] },
      { name: 'INTERCOMPANY', domain: [['intercompany', '=', 1]] },
      { name: 'CRM_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'CRM_AVAILABLEPRODUCTS', domain: [['qty_available', '>', 0]] },
      {
        name: 'CRM_EXHAUSTEDSTOCK',
        domain: [
          ['qty_available', '<=', 0],
          ['type', 'not in', ['service', 'consu']],
        ],
      },
      { name: 'CRM_NEGATIVESTOCK', domain: [['qty_available', '<', 0]] },
    ];
  }

  protected override groups(): ListGroupOption[] {
    return [groupBy('CRM_COMUN_BY_COMPANY', 'company_id')];
  }
}
