import { booleanAttribute, computed, Directive, inject, input, model } from '@angular/core';
import { ListPager } from '../../core/lists/list-pager';
import { MovingControls } from '../../core/navigation/ignore-double-taps';
import { CatalogueDataService } from '../services/catalogue-data-service';
import { CatalogueRecord } from '../services/catalogue-records';
import { WallDataService } from '../services/wall-data-service';
import { OfferCount } from './offer-counts';

/** A list of cards. Subclasses describe one kind of record, and `OfferCards` is the template. */
@Directive({ host: { style: 'display: block' } })
export abstract class OfferItemList<T extends CatalogueRecord> {
  private readonly wall = inject(WallDataService);

  readonly itemsList = input<readonly T[]>();
  /** The records have been loaded. An empty list then shows a notice. */
  readonly hasLoadList = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false);
  /** Adds a "See more" button, and shows only the first cards while `seeMore` is true. */
  readonly accordeon = input(false, { transform: booleanAttribute });
  readonly seeMore = model(true);

  /** Opens the records and builds the addresses of their pictures. */
  protected abstract readonly data: CatalogueDataService<T>;
  protected readonly socialModel: string = 'product.template';
  /** The minimum height of a card in pixels. */
  readonly height: number = 115;
  /** A layout of `offer-card.css` that doesn't crop the picture. */
  readonly layout?: 'logo' | 'car';
  readonly max2see = 5;

  readonly items = computed(() => {
    const records = this.itemsList() ?? [];
    return this.accordeon() && this.seeMore() ? records.slice(0, this.max2see) : records;
  });

  /** Numbers at the end of a card, in place of the price. */
  counts?(record: T): OfferCount[];

  private readonly cards = new MovingControls();

  constructor() {
    this.wall.shareVotes(() => ({ [this.socialModel]: this.itemsList() }));
  }

  changeAccordeon(): void {
    this.cards.move();
    this.seeMore.update((seeMore) => !seeMore);
  }

  onClick_View(id: number): void {
    if (this.cards.haveJustMoved()) return;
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
