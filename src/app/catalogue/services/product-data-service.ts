import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { FieldList } from '../../core/server/records';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { AppPagedResult, toPagedResult } from './catalogue-query';
import { CatalogueRecord, OfferRecord, ProductRecord, ServiceType } from './catalogue-records';

/** The query for a page of the offers of a destination, a place or an agency. */
export interface ProductTabsQuery {
  app: true;
  model: 'travel.destiny' | 'travel.place' | 'travel.agency';
  object: number;
  page: number;
  tab: Exclude<ServiceType, 'rent_house'> | 'place';
  fields: { pager: []; items: FieldList };
}

/** The route of the view by kind of offer, or by subtype of a transport. */
const views: Record<ServiceType, string> & Record<string, string | undefined> = {
  package: '/app/package/package-view',
  lodging: '/app/lodging/lodging-view',
  tour: '/app/excursion/excursion-view',
  activity: '/app/activity/activity-view',
  assistance: '/app/assist/assist-view',
  transport: '/app/transport/transport-view',
  rent_house: '/app/renthouse/renthouse-view',
  transport_rental: '/app/transport/rentcar-view',
  transport_exclusive_transfer: '/app/transport/transfer-view',
  transport_shared_transfer: '/app/transport/transfer-view',
};

/** Opens products of which only the id is known, not the kind. */
@Injectable({ providedIn: 'root' })
export class ProductDataService extends CatalogueDataService<OfferRecord, ProductRecord> {
  private readonly translate = inject(TranslateService);
  protected readonly kind = productKind('');

  /** Opens a card's product without a pager, because the other cards may show products of other kinds. */
  override openItemView(id: number): Promise<void> {
    return this.onProductTemplateSelected(id);
  }

  /** Opens a product in the view of its kind; its pager steps through `itemsPages`. `hab_selected` is a lodging's room. */
  onProductTemplateSelected(id: number, itemsPages?: readonly number[], hab_selected?: number): Promise<void> {
    return this.open(id, async (record) => {
      const { service_type, product_type } = record;
      const view =
        (service_type === 'transport' && views[product_type || '']) || views[service_type || ''] || this.kind.view;
      // The view of a rent car needs fields that this record lacks, and reads it again.
      const preData = product_type === 'transport_rental' ? undefined : { ...record, hab_selected, firstTime: true };
      const state: ItemViewState<ProductRecord> = { preData, itemsPages };
      // The pager of the visible view may have led away from the offer with this address.
      const onSameUrlNavigation = 'reload';
      if (view) await this.navController.navigateForward(`${view}/${id}`, { state, onSameUrlNavigation });
    });
  }

  async getProductTabs<T extends CatalogueRecord>(
    query: ProductTabsQuery,
  ): Promise<Omit<AppPagedResult<T>, 'search_count'>> {
    return toPagedResult(await this.odoo.sendRequest('/tabs/products', query), { fields: query.fields });
  }

  /** The labels of the features that are true in the record, in the order of `keys`; null if there are none. */
  getListOfTXN(record: object, keys: readonly string[]): string[] | null {
    const held = keys.filter((key) => (record as Record<string, unknown>)[key] === true);
    return held.length ? held.map((key) => this.translate.instant(`PELARIN_PRODUCT_TXN_${key}`)) : null;
  }

  /** The picture of a variant. */
  getProductImg(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, 'product.product', 'image', width, height);
  }
}
