import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { PictureService } from '../../core/device/picture-service';
import { RecordGone } from '../../core/dialogs/user-text';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { OdooUtils } from '../../core/server/odoo-utils';
import { toRecords } from '../../core/server/read-answer';
import { FieldList } from '../../core/server/records';
import { changesEnd } from '../../shared/changes/read-anew';
import { AgencyFilterService, BrandRule } from './agency-filter-service';
import { AppListQuery, AppPagedResult, encodeQuery, toPagedResult } from './catalogue-query';
import { CatalogueRecord } from './catalogue-records';
import { ProductItemFields } from './field-tables';

/** The server's routes and the app's view of a kind of record. */
export interface CatalogueKind {
  model: string;
  /** The server's route for one record, without the id. */
  route: string;
  /** The requested fields, by part of the response. */
  fields: Record<string, FieldList>;
  /** The part of the response that contains the record. */
  part: string;
  /** The route of the view, without the id. */
  view: string;
}

interface ListOptions {
  /** How the editions of a brand filter the list by their agencies. */
  brand?: BrandRule;
  /** Omit `search` when it is empty. */
  needsCondition?: boolean;
}

/** Lists, reads and opens the records of one kind. `T` is a record in a list; an `Item` has more fields. */
export abstract class CatalogueDataService<T extends CatalogueRecord, Item extends object = object> {
  protected readonly odoo = inject(OdooService);
  protected readonly srvPicture = inject(PictureService);
  protected readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);
  private readonly getUtilsTool = inject(AgencyFilterService);
  private readonly openings = new LatestLoad();
  private opening?: { id: number; time: number; record: Promise<Item> };

  protected abstract readonly kind: CatalogueKind;

  /** Reads a record and counts the view. */
  async getItemData(id: number): Promise<Item> {
    const { route, fields, part } = this.kind;
    this.setItemViewed(id);
    await changesEnd();
    const reply = await this.odoo.sendRequestNormal<Record<string, unknown>>(`${route}/${id}`, encodeQuery({ fields }));
    const [record] = toRecords<Item>(reply[part], fields[part]);
    if (!record) throw new RecordGone();
    return record;
  }

  /** Counts a view. Failures are ignored. */
  setItemViewed(id: number): void {
    OdooUtils.getMethod(this.odoo, this.kind.model, 'set_app_viewed', [[id]]).catch(() => undefined);
  }

  /** Opens the view of a record; its pager steps through `itemsPages`. */
  openItemView(id: number, itemsPages?: number[]): Promise<void> {
    return this.open(id, async (record) => {
      const state: ItemViewState<Item> = { preData: { ...record, firstTime: true }, itemsPages };
      await this.navController.navigateForward(`${this.kind.view}/${id}`, { state });
    });
  }

  /** Reads a record and calls `show` with it. A double tap counts only one view and opens only one page. */
  protected async open(id: number, show: (record: Item) => Promise<void>): Promise<void> {
    const time = Date.now();
    const isSecondTap = this.opening?.id === id && time - this.opening.time < 3000;
    const opening = isSecondTap ? this.opening! : { id, time, record: this.getItemData(id) };
    this.opening = opening;
    const record = await this.nav.prepare(() => this.openings.run(() => opening.record));
    if (record === overtaken) return;
    if (record) await show(record);
    if (this.opening === opening) this.opening = undefined;
  }

  getImg(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, this.kind.model, 'image', width, height);
  }

  /** Creates the method that reads a page of a list. */
  protected list(route: string, { brand, needsCondition }: ListOptions = {}) {
    return async (query: AppListQuery): Promise<AppPagedResult<T>> => {
      const search = brand ? await this.getUtilsTool.keepToBrand(query.search, brand) : query.search;
      const form = encodeQuery({ ...query, search });
      if (needsCondition && !search?.length) delete form['search'];
      return toPagedResult(await this.odoo.sendRequestNormal(route, form), query);
    };
  }
}

/** Describes a kind of product. All kinds have the same route on the server. */
export const productKind = (view: string, item: FieldList = ProductItemFields): CatalogueKind => ({
  model: 'product.template',
  route: '/app/product',
  fields: {
    pricelist: ['display_name'],
    attrib_values: ['display_name'],
    infant_age: [],
    child_age: [],
    old_age: [],
    discount_old_age: [],
    categories: ['display_name'],
    item,
    rating_message_values: ['display_name'],
    load_more: [],
    images: ['display_name'],
  },
  part: 'item',
  view,
});
