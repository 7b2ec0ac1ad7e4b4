/*
 * Shows the first records of one kind as a row of cards, for eight kinds with a single component
 * class. The name of the host element selects an entry of `slides`, and this entry supplies the
 * title, icon, route, data service, social model and card height. Records come in through the
 * inputs and the base class `OfferItemList`; this class cuts them to the number to be shown and
 * derives the flags for the template. It requests no records itself.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, Injector, input, Type } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { showsOffers } from '../catalogue/cards/offer-counts';
import { OfferItemList } from '../catalogue/cards/offer-item-list';
import { ActivityDataService } from '../catalogue/services/activity-data-service';
import { AssistDataService } from '../catalogue/services/assist-data-service';
import { CatalogueDataService } from '../catalogue/services/catalogue-data-service';
import { CatalogueRecord, OfferPlaceRecord, OfferRecord } from '../catalogue/services/catalogue-records';
import { DestinyDataService } from '../catalogue/services/destiny-data-service';
import { ExcursionDataService } from '../catalogue/services/excursion-data-service';
import { LodgingDataService } from '../catalogue/services/lodging-data-service';
import { PackageDataService } from '../catalogue/services/package-data-service';
import { PlaceDataService } from '../catalogue/services/place-data-service';
import { TransportDataService } from '../catalogue/services/transport-data-service';
import { showMoney } from '../core/language/show-money';
import { VoteButtons } from '../shared/changes/vote-buttons';
import { FallbackPicture } from '../shared/pictures/fallback-picture';
import { SlideRow } from '../shared/pictures/slide-row';

/** Offers have a price; destinations and places have numbers of offers. */
export type HomeRecord = CatalogueRecord & Partial<OfferRecord & OfferPlaceRecord>;

/**
 * Holds what differs between the kinds. A new kind needs an entry in `slides` and the same element
 * name in the component's selector.
 */
interface HomeSlide {
  slideTitle: string;
  seeMoreIcon: string;
  /** Route of the page with the whole list. */
  list: string;
  /**
   * The class and not an instance, because the table is built when the module loads, before there
   * is an injector to create services.
   */
  service: Type<CatalogueDataService<CatalogueRecord>>;
  /**
   * Besides going to the base class, this value decides `isPlace`: `product.template` stands for
   * offers, the two others for destinations and places.
   */
  socialModel: 'travel.destiny' | 'travel.place' | 'product.template';
  /** Height of a card in pixels. */
  height: number;
}

/** The slide lists by element name. */
const slides: Record<string, HomeSlide> = {
  'app-destiny-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_DESTINY_LABEL',
    seeMoreIcon: 'destinies-custom',
    list: '/app/destiny/destiny',
    service: DestinyDataService,
    socialModel: 'travel.destiny',
    height: 225,
  },
  'app-place-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_PLACES_LABEL',
    seeMoreIcon: 'places-custom',
    list: '/app/place/place',
    service: PlaceDataService,
    socialModel: 'travel.place',
    height: 225,
  },
  'app-package-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_PACKAGE_LABEL',
    seeMoreIcon: 'package-custom',
    list: '/app/package/package',
    service: PackageDataService,
    socialModel: 'product.template',
    height: 222,
  },
  'app-excursion-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_EXCURSIONS_LABEL',
    seeMoreIcon: 'excursion-custom',
    list: '/app/excursion/excursion',
    service: ExcursionDataService,
    socialModel: 'product.template',
    height: 205,
  },
  'app-lodging-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_HOMES_LABEL',
    seeMoreIcon: 'lodging-custom',
    list: '/app/lodging/lodging',
    service: LodgingDataService,
    socialModel: 'product.template',
    height: 205,
  },
  'app-activity-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_ACTIVITYS_LABEL',
    seeMoreIcon: 'activity-custom',
    list: '/app/activity/activity',
    service: ActivityDataService,
    socialModel: 'product.template',
    height: 205,
  },
  'app-assist-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_ASSISTS_LABEL',
    seeMoreIcon: 'assistance-custom',
    list: '/app/assist/assist',
    service: AssistDataService,
    socialModel: 'product.template',
    height: 205,
  },
  'app-transport-slide-list': {
    slideTitle: 'PELARIN_HOME_SLIDE_TRANSPORT_LABEL',
    seeMoreIcon: 'transport-custom',
    list: '/app/transport/regular',
    service: TransportDataService,
    socialModel: 'product.template',
    height: 205,
  },
};

/** The first records of a kind as a row of cards, with a link to the whole list. */
@Component({
  selector: `
    app-destiny-slide-list, app-place-slide-list, app-package-slide-list, app-excursion-slide-list,
    app-lodging-slide-list, app-activity-slide-list, app-assist-slide-list, app-transport-slide-list
  `,
  imports: [FallbackPicture, IonBadge, IonIcon, NgTemplateOutlet, SlideRow, TranslatePipe, VoteButtons],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home-slide-list-component.html',
  styleUrl: './home-slide-list-component.css',
  host: { 'animate.leave': 'folding' },
})
export class HomeSlideListComponent extends OfferItemList<HomeRecord> {
  private readonly navController = inject(NavController);
  /**
   * Has to stay above the fields that read `slide`, as initialisers run in order. A selector name
   * without an entry in `slides` gives undefined, and the next line then throws when the component
   * is created. The table's `Record<string, ...>` type doesn't reveal such a gap to the compiler.
   * Names are compared in lower case, as `localName` gives them for HTML elements.
   */
  protected readonly slide = slides[inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.localName];
  /**
   * The service is known only at run time, so it is fetched by its class from the injector of this
   * element.
   */
  protected readonly data = inject(Injector).get(this.slide.service);
  protected override readonly socialModel = this.slide.socialModel;
  override readonly height = this.slide.height;

  readonly itemsLoading = input.required<boolean>();
  /** Number of all records of the kind; undefined while loading. */
  readonly itemsCount = input<number>();
  /**
   * An undefined list counts as empty. With 14 records and a `max2see` of 10, the first ten
   * remain; `slice` copies, so the list that was passed in stays as it is.
   */
  override readonly items = computed(() => (this.itemsList() ?? []).slice(0, this.max2see));

  /**
   * Templates reach only members of the class, so the imported function needs a field.
   */
  protected readonly showMoney = showMoney;
  /**
   * Compares classes, so it is true just for the entry that names `PackageDataService`.
   */
  protected readonly isPackage = this.slide.service === PackageDataService;
  protected readonly isPlace = this.socialModel !== 'product.template';
  protected readonly isTirelda = environment.editionName === 'Tirelda';
  /**
   * The call on the right is the imported function, not this field. It is skipped for products,
   * and the result is fixed when the component is created.
   */
  protected readonly showsOffers = this.isPlace && showsOffers();

  /** 30 hours are 1.25 days. Rounded, as 50 hours would be 2.0833333333333335. */
  protected toDays(hours = 0): number {
    // Keeps three decimals: 50 hours give 2083.33 thousandths of a day, rounded to 2083, so 2.083
    // days. If the hours are undefined, the default makes it 0 days.
    return Math.round((hours / 24) * 1000) / 1000;
  }

  protected onClick_List(): void {
    void this.navController.navigateForward(this.slide.list);
  }
}
