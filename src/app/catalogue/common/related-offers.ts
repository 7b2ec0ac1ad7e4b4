/*
 * Turns a record's id and model into one `OfferSection` per kind of offer and loads their first
 * pages together. An effect starts these loads when the record changes or is read again; later
 * pages follow when the user reaches the end of a section or retries. Sections are drawn as soon
 * as they have records, while one shared spinner or error box below them stands for those that are
 * still empty. Each section keeps its own page and flags, so a failure in one leaves the others
 * alone.
 */
import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  Signal,
  signal,
  Type,
  untracked,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { isAnswered } from '../../core/server/server-error';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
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

/**
 * Titles are translation keys. The cards need a `seeMore` signal because the template draws a
 * section's error box or list end only once it is false. Before the component instance exists, the
 * optional chain gives undefined, so neither appears.
 */
const kinds: Record<Tab, { title: string; cards: Type<{ seeMore: Signal<boolean> }> }> = {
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

/** The offers of one kind that belong to a record, loaded page by page. */
class OfferSection {
  readonly records = signal<readonly CatalogueRecord[]>([]);
  readonly hasMore = signal(false);
  /**
   * Starts as true so that the spinner already shows before the effect begins the first load.
   */
  readonly isLoading = signal(true);
  /** The latest load got no response. `readNext` repeats it. */
  readonly failed = signal(false);
  readonly isEmpty = computed(() => !this.records().length);
  /**
   * The last page that arrived. It moves only on success: if page 3 fails, this is still 2, and
   * the next `readNext()` asks for 3 again.
   */
  private page = 0;
  private readonly loads = new LatestLoad();

  constructor(
    readonly tab: Tab,
    private readonly read: (page: number) => ReturnType<ProductDataService['getProductTabs']>,
  ) {}

  /** The first page replaces the old records, which stay visible until it arrives. */
  async readNext(page = this.page + 1): Promise<void> {
    this.isLoading.set(true);
    this.failed.set(false);
    try {
      const answer = await this.loads.run(() => this.read(page));
      // Leaves the page, the records and `isLoading` to the newer load. Clearing the flag here
      // would end the busy state too early.
      if (answer === overtaken) return;
      this.page = page;
      this.records.update((records) => [...(page > 1 ? records : []), ...answer.items]);
      // With a `page_count` of 3, pages 1 and 2 leave more to load, and page 3 ends the list.
      this.hasMore.set(page < answer.pager.page_count);
    } catch (error) {
      // If the server refuses a kind of offers, its section ends. Without a response, the user can try again.
      this.failed.set(!isAnswered(error));
      // After a refusal both flags are false, so neither the error box nor the list end is drawn.
      // A later load that succeeds sets `hasMore` anew.
      this.hasMore.set(false);
    }
    this.isLoading.set(false);
  }
}

/** All offers at a place or of an agency, with a section for each kind. */
@Component({
  selector: 'app-related-offers',
  imports: [IonSpinner, ListEnd, LoadErrorBox, NgComponentOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (section of sections(); track section) {
      @if (!section.isEmpty() && isShown(section.tab)) {
        @let kind = kinds[section.tab];
        <section>
          <h2>{{ kind.title | translate }}</h2>
          <ng-container
            #list="ngComponentOutlet"
            [ngComponentOutlet]="kind.cards"
            [ngComponentOutletInputs]="{ itemsList: section.records(), hasLoadList: true, accordeon: true }"
          />
          @if (list.componentInstance?.seeMore() === false) {
            @if (section.failed()) {
              <app-load-error-box (reload)="section.readNext()" />
            } @else if (section.hasMore()) {
              <app-list-end [busy]="section.isLoading()" (reached)="section.readNext()" />
            }
          }
        </section>
      }
    }
    @if (isLoading()) {
      <ion-spinner name="lines" [attr.aria-label]="'COMUN_LOADING_DATA' | translate" />
    } @else if (missing().length) {
      <app-load-error-box (reload)="readAll(missing())" />
    }
  `,
  styles: `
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

  /**
   * A computed signal notifies its readers only of a different id, so reading the same record
   * again keeps the sections and their visible records.
   */
  private readonly id = computed(() => this.view().data()?.id);
  /** New sections for each record, so that late responses for the previous record are never shown. */
  protected readonly sections = computed(() => {
    const object = this.id();
    if (!object) return [];
    // The cast checks nothing at run time: the view's model must be one of the keys of `tabs`.
    const model = this.view().socialModel as Model;
    return tabs[model].map((tab) => {
      const items = tab === 'place' ? PlaceViewFields : ProductListFields;
      // The closure holds this record's id and model, so a section keeps asking for its own record
      // when it loads later pages.
      return new OfferSection(tab, (page) =>
        this.products.getProductTabs({ app: true, model, object, page, tab, fields: { pager: [], items } }),
      );
    });
  });
  /**
   * Further pages of a section that has records don't count here, since its own list end shows
   * that it is busy.
   */
  protected readonly isLoading = computed(() =>
    this.sections().some((section) => section.isEmpty() && section.isLoading()),
  );
  /** The sections whose first page has failed to load. */
  protected readonly missing = computed(() =>
    this.sections().filter((section) => section.isEmpty() && section.failed() && this.isShown(section.tab)),
  );

  constructor() {
    effect(() => {
      // Also runs when the same record has been read again.
      this.view().data();
      const sections = this.sections();
      // Signals that are read while the loads start must not become dependencies of the effect, or
      // their changes would start every section again.
      untracked(() => this.readAll(sections));
    });
  }

  /**
   * Places are shown for any model, and an agency shows all its kinds. Elsewhere the other kinds
   * depend on `showsOffers()`.
   */
  protected isShown(tab: Tab): boolean {
    return tab === 'place' || this.view().socialModel === 'travel.agency' || showsOffers();
  }

  /**
   * The loads run side by side and are not awaited, because `readNext` turns a failed load into
   * signals. The explicit page 1 also takes a section back to its start: one that has reached page
   * 4 ends up with the records of page 1 alone.
   */
  protected readAll(sections: readonly OfferSection[]): void {
    for (const section of sections) void section.readNext(1);
  }
}
