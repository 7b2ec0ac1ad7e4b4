/*
 * Loads the first records of eight kinds and keeps the state around them: the spinner, the error
 * box and the loading state of the rows. The constructor begins the first load; later ones come
 * from entering an outdated page or from the pull to refresh, and each of them goes through
 * `loadData`. There the destinations are requested at once, while the other kinds wait for the
 * deferred part of the template. `newest` wraps the requests, and a load that ends as `overtaken`
 * leaves the page state alone.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { HeaderButtonsComponent } from '../catalogue/common/header-buttons-component';
import { ActivityDataService } from '../catalogue/services/activity-data-service';
import { AssistDataService } from '../catalogue/services/assist-data-service';
import { ExcursionDataService } from '../catalogue/services/excursion-data-service';
import {
  DestinyListFields,
  LodgingListFields,
  PlaceListFields,
  ProductListFields,
} from '../catalogue/services/field-tables';
import { FirstDestinations } from '../catalogue/services/first-destinations';
import { LodgingDataService } from '../catalogue/services/lodging-data-service';
import { PackageDataService } from '../catalogue/services/package-data-service';
import { PlaceDataService } from '../catalogue/services/place-data-service';
import { RecoveryPositionService } from '../catalogue/services/recovery-position-service';
import { TransportDataService } from '../catalogue/services/transport-data-service';
import { LatestLoad, overtaken } from '../core/async/latest-load';
import { injectOutdatedCheck } from '../core/navigation/page-renewal';
import { UserService } from '../core/session/user-service';
import { homeHasLoaded, MenuBtnComponent } from '../shared/headers/menu-btn-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { FirstRecords } from './first-records';
import { HomeExpandableHeaderDirective } from './home-expandable-header-directive';
import { HomeOfferGridComponent } from './home-offer-grid-component';
import { HomeSlideListComponent } from './home-slide-list-component';

/** The start page: links to all kinds of offers, and the first records of each. */
@Component({
  selector: 'app-home',
  imports: [
    HeaderButtonsComponent,
    HomeExpandableHeaderDirective,
    HomeOfferGridComponent,
    HomeSlideListComponent,
    LoadErrorBox,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    IonToolbar,
    MenuBtnComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home-page.html',
  styleUrl: './home-page.css',
})
export class HomePage implements ViewWillEnter {
  private readonly users = inject(UserService);
  private readonly navController = inject(NavController);
  private readonly recoveryPositionAfterLogin = inject(RecoveryPositionService);

  protected readonly toolbar = viewChild.required(IonToolbar, { read: ElementRef });
  /**
   * Picks one of three pictures, once per page instance. A random number of 0.5 gives 1 +
   * floor(1.5) = 2; as the number stays below 1, the result never exceeds 3.
   */
  protected readonly headerBg = `assets/imgs/home-header-bg-${1 + Math.floor(3 * Math.random())}.jpg`;

  /**
   * Here and below, the list function is handed over without its service, so it must work without
   * being called as a method, for example as an arrow function field.
   */
  protected readonly destinys = new FirstRecords(inject(FirstDestinations).list, DestinyListFields);
  protected readonly places = new FirstRecords(inject(PlaceDataService).getListPlaces, PlaceListFields);
  protected readonly packages = new FirstRecords(inject(PackageDataService).getListPackages, ProductListFields);
  protected readonly excursions = new FirstRecords(inject(ExcursionDataService).getListExcursion, ProductListFields);
  protected readonly lodgings = new FirstRecords(inject(LodgingDataService).getListLodgings, LodgingListFields);
  protected readonly activitys = new FirstRecords(inject(ActivityDataService).getListActivitys, ProductListFields);
  protected readonly assists = new FirstRecords(inject(AssistDataService).getListAssists, ProductListFields);
  protected readonly transports = new FirstRecords(inject(TransportDataService).getListTransports, ProductListFields);

  /** In the order in which they are requested. */
  private readonly kinds = [
    this.destinys,
    this.places,
    this.packages,
    this.excursions,
    this.lodgings,
    this.activitys,
    this.assists,
    this.transports,
  ];
  private readonly newest = new LatestLoad();
  private readonly isOutdated = injectOutdatedCheck();

  /** Undefined until the deferred part of the page is loaded. */
  private readonly refresher = viewChild('refresher');
  /**
   * The executor runs at once, so `toObservable` is still called in the injection context that it
   * needs. A promise settles only once: after the first refresher has appeared, later loads pass
   * this point without a wait.
   */
  private readonly deferredPart = new Promise((resolve) =>
    toObservable(this.refresher).pipe(filter(Boolean)).subscribe(resolve),
  );

  protected readonly showSpinnerLoading = signal(false);
  protected readonly showProblemBox = signal(false);

  constructor() {
    void this.start();
  }

  /**
   * Ionic calls this at each entry, also when it shows a kept page again, whereas the constructor
   * runs once per instance. The position is therefore restored each time, but records are loaded
   * again only if they are outdated.
   */
  ionViewWillEnter(): void {
    this.recoveryPositionAfterLogin.doRecoveryPosition();
    if (this.isOutdated()) void this.loadData();
  }

  /** Signs a returning user in before loading, since users may see more records than guests. */
  private async start(): Promise<void> {
    // Guests go straight to the load. For a signed-in user the load depends on the result of
    // `initializeUser`; a falsy one leads to the error box below.
    if (!this.users.isLogin() || (await this.users.initializeUser())) return this.loadData();
    // No load follows on this path, so the loading state of the rows has to be ended here.
    this.kinds.forEach((kind) => kind.isLoading.set(false));
    this.showProblemBox.set(true);
  }

  /** Loads all kinds, the destinations first. Each kind appears when its own response arrives. */
  protected async loadData(refresh = false): Promise<void> {
    this.showSpinnerLoading.set(!refresh);
    this.showProblemBox.set(false);
    // The login may take long on a slow network.
    this.kinds.forEach((kind) => kind.wait());
    if (this.users.isLogin()) await this.users.initializeUser();
    // Turns success and failure into the values false and true, so that `run` gets a promise that
    // doesn't reject. `Promise.all` fails with the first failing kind: the spinner then gives way
    // to the error box while the other requests go on and can still fill their rows.
    const hasFailed = await this.newest.run(() =>
      Promise.all(
        this.kinds.map(async (kind) => {
          // Slow requests would delay the download of the deferred part, so they wait for it.
          if (kind !== this.destinys) await this.deferredPart;
          await kind.load();
        }),
      ).then(
        () => false,
        () => true,
      ),
    );
    // Another load has taken over. Going on would end its spinner, or show an error box for
    // requests that no longer count.
    if (hasFailed === overtaken) return;
    this.showSpinnerLoading.set(false);
    homeHasLoaded.set(true);
    this.showProblemBox.set(hasFailed);
  }

  protected doRefresh({ target }: RefresherCustomEvent): void {
    // Clears the rows before the load starts, since `loadData` itself only calls `wait` on them.
    this.kinds.forEach((kind) => kind.clear());
    void this.loadData(true);
    // The pull indicator closes after two seconds whatever the load does. If the responses take
    // five seconds, they still arrive, three seconds after it has gone.
    setTimeout(() => target.complete(), 2000);
  }

  protected openSearchPage(): void {
    void this.navController.navigateForward('/app/search');
  }
}
