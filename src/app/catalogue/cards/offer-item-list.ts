import { booleanAttribute, computed, Directive, inject, input, model } from '@angular/core';
import { ListPager } from '../../core/lists/list-pager';
import { CatalogueDataService } from '../services/catalogue-data-service';
import { CatalogueRecord } from '../services/catalogue-records';
import { WallDataService } from '../services/wall-data-service';
import { OfferCount } from './offer-counts';

/** The cards of one kind of records: each member tells what is special about its own, `OfferCards` draws them. */
@Directive({ host: { style: 'display: block' } })
export abstract class OfferItemList<T extends CatalogueRecord> {
  private readonly wall = inject(WallDataService);

  readonly itemsList = input<readonly T[]>();
  /** The records have been loaded: when there are none, that is told. */
  readonly hasLoadList = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false);
  /** Shows only the first cards while `seeMore` is on. */
  readonly accordeon = input(false, { transform: booleanAttribute });
  readonly seeMore = model(true);

  /** Opens the records, and knows their pictures. */
  protected abstract readonly data: CatalogueDataService<T>;
  protected readonly socialModel: string = 'product.template';
  /** In pixels; a card whose text needs more grows. */
  readonly height: number = 115;
  readonly max2see = 5;

  readonly items = computed(() => {
    const records = this.itemsList() ?? [];
    return this.accordeon() && this.seeMore() ? records.slice(0, this.max2see) : records;
  });

  /** What a card ends with in place of the price: numbers, each with the key of its label. */
  counts?(record: T): OfferCount[];

  private unfoldedAt = 0;

  changeAccordeon(): void {
    this.unfoldedAt = Date.now();
    this.seeMore.update((seeMore) => !seeMore);
  }

  onClick_View(id: number): void {
    // The second tap of two on the button below, where this card has just come to lie.
    if (Date.now() - this.unfoldedAt < 400) return;
    void this.data.openItemView(id, ListPager.getListofPages(this.items()));
  }

  onClick_Social_Like(record: T): void {
    void this.wall.setSocialLike(record, this.socialModel);
  }

  onClick_Social_disLike(record: T): void {
    void this.wall.setSocialDisLike(record, this.socialModel);
  }

  getImg(id: number): string {
    return this.data.getImg(id, 0, 100);
  }
}
