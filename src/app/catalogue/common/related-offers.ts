import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  Type,
  untracked,
} from '@angular/core';
import type { InfiniteScrollCustomEvent } from '@ionic/angular';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { ActivityItemList } from '../cards/activity-item-list';
import { AssistItemList } from '../cards/assist-item-list';
import { ExcursionItemList } from '../cards/excursion-item-list';
import { LodgingItemList } from '../cards/lodging-item-list';
import { showsOffers } from '../cards/offer-counts';
import { PackageItemList } from '../cards/package-item-list';
import { PlaceItemList } from '../cards/place-item-list';
import { TransportItemList } from '../cards/transport-item-list';
import { CatalogueRecord, ViewRecord } from '../services/catalogue-records';
import { PlaceViewFields, ProductListFields } from '../services/field-tables';
import { ProductDataService, ProductTabsQuery } from '../services/product-data-service';
import { CatalogueViewPage } from './catalogue-view-page';

type Tab = ProductTabsQuery['tab'];
type Model = ProductTabsQuery['model'];

const kinds: Record<Tab, { title: string; cards: Type<unknown> }> = {
  package: { title: 'PELARIN_HOME_PACK_LABEL', cards: PackageItemList },
  tour: { title: 'PELARIN_DESTINY_LABEL_TOURS', cards: ExcursionItemList },
  lodging: { title: 'PELARIN_DESTINY_LABEL_ACCOMMODATIONS', cards: LodgingItemList },
  place: { title: 'PELARIN_DESTINY_LABEL_PLACES', cards: PlaceItemList },
  transport: { title: 'PELARIN_HOME_TRANSPORT_LABEL', cards: TransportItemList },
  activity: { title: 'PELARIN_HOME_ACTIVITYS_LABEL', cards: ActivityItemList },
  assistance: { title: 'PELARIN_HOME_ASSISTS_LABEL', cards: AssistItemList },
};

/** The kinds of offers that each model has, in the order of the sections. */
const tabs: Record<Model, readonly Tab[]> = {
  'travel.destiny': ['package', 'tour', 'lodging', 'place', 'transport', 'activity', 'assistance'],
  'travel.place': ['package', 'tour', 'lodging', 'transport', 'activity', 'assistance'],
  'travel.agency': ['package', 'tour', 'lodging', 'activity', 'transport', 'assistance'],
};

/** The offers of one kind that belong to a record, loaded page by page. After a failure the section ends silently. */
class OfferSection {
  readonly records = signal<readonly CatalogueRecord[]>([]);
  readonly hasMore = signal(false);
  /** The first page is loading. */
  readonly isLoading = signal(true);
  private page = 0;

  constructor(
    readonly tab: Tab,
    private readonly read: (page: number) => ReturnType<ProductDataService['getProductTabs']>,
  ) {}

  async readNext(): Promise<void> {
    const answer = await this.read(++this.page).catch(() => undefined);
    this.records.update((records) => [...records, ...(answer?.items ?? [])]);
    this.hasMore.set(!!answer && this.page < answer.pager.page_count);
    this.isLoading.set(false);
  }
}

/** All offers at a place or of an agency, with a section for each kind. */
@Component({
  selector: 'app-related-offers',
  imports: [IonInfiniteScroll, IonInfiniteScrollContent, IonSpinner, NgComponentOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (section of sections(); track section) {
      @if (section.records().length && isShown(section.tab)) {
        @let kind = kinds[section.tab];
        <section>
          <h2>{{ kind.title | translate }}</h2>
          <ng-container
            *ngComponentOutlet="
              kind.cards;
              inputs: { itemsList: section.records(), hasLoadList: true, accordeon: true }
            "
          />
          @if (section.hasMore() && section.records().length > 5) {
            <ion-infinite-scroll (ionInfinite)="readNext(section, $event)">
              <ion-infinite-scroll-content loadingSpinner="bubbles" [loadingText]="'COMUN_LOADING' | translate" />
            </ion-infinite-scroll>
          }
        </section>
      }
    }
    @if (isLoading()) {
      <ion-spinner name="lines" [attr.aria-label]="'COMUN_LOADING_DATA' | translate" />
    }
  `,
  styles: `
    /* Without a height, Ionic does not detect that the user has scrolled to this element. */
    ion-infinite-scroll-content {
      min-height: 1px;
    }

    ion-spinner {
      display: block;
      margin: 16px auto;
    }
  `,
})
export class RelatedOffers<T extends ViewRecord> {
  private readonly products = inject(ProductDataService);
  protected readonly kinds = kinds;

  readonly view = input.required<Pick<CatalogueViewPage<T>, 'data' | 'socialModel'>>();

  /** New sections for each record, so that late responses for the previous record are never shown. */
  protected readonly sections = computed(() => {
    const object = this.view().data()?.id;
    if (!object) return [];
    const model = this.view().socialModel as Model;
    return tabs[model].map((tab) => {
      const items = tab === 'place' ? PlaceViewFields : ProductListFields;
      return new OfferSection(tab, (page) =>
        this.products.getProductTabs({ app: true, model, object, page, tab, fields: { pager: [], items } }),
      );
    });
  });
  protected readonly isLoading = computed(() => this.sections().some((section) => section.isLoading()));

  constructor() {
    effect(() => {
      const sections = this.sections();
      untracked(() => sections.forEach((section) => void section.readNext()));
    });
  }

  protected isShown(tab: Tab): boolean {
    return tab === 'place' || this.view().socialModel === 'travel.agency' || showsOffers();
  }

  /** Called for every section when the user reaches the end of the page. A section can load again after two seconds. */
  protected async readNext(section: OfferSection, { target }: InfiniteScrollCustomEvent): Promise<void> {
    await section.readNext();
    setTimeout(() => target.complete(), 2000);
  }
}
