/*
 * Counts the offers of seven kinds and shows each number in a tile that leads to the list. Each
 * entry to the page sends a value through `visits`; the pipeline in the constructor waits for the
 * user's state if there is a login, then runs `loadData`. That refreshes the user first and
 * requests the counts afterwards, side by side. Each tile holds its own signals for number and
 * loading, so tiles fill independently and one failure doesn't stop the others. The page also
 * opens the search with the text from its search bar.
 */
import { ChangeDetectionStrategy, Component, effect, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import type { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, concat, defer, EMPTY, filter, merge, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { HeaderButtonsComponent } from '../catalogue/common/header-buttons-component';
import { ActivityDataService } from '../catalogue/services/activity-data-service';
import { AppListQuery } from '../catalogue/services/catalogue-query';
import { ExcursionDataService } from '../catalogue/services/excursion-data-service';
import { FlightDataService } from '../catalogue/services/flight-data-service';
import { LodgingDataService } from '../catalogue/services/lodging-data-service';
import { PackageDataService } from '../catalogue/services/package-data-service';
import { RenthouseDataService } from '../catalogue/services/renthouse-data-service';
import { TransferDataService } from '../catalogue/services/transfer-data-service';
import { BackBtnState } from '../core/navigation/navigation-states';
import { UserService } from '../core/session/user-service';
import { SearchBar } from '../shared/fields/search-bar';
import { MenuBtnComponent } from '../shared/headers/menu-btn-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { OfferKind, offerKinds } from './offer-kinds';
import { SearchState } from './search-page';

type OfferTile = ReturnType<typeof tile>;

/**
 * Used for the lodging tile, where the other tiles take their entry from `offerKinds`.
 */
const lodging: OfferKind = { label: 'PELARIN_HOME_HOMES_LABEL', icon: 'lodging-custom', path: '/app/lodging' };

/** Each page of a list includes the number of all records, so one record is enough. */
const countQuery: AppListQuery = { page: 1, step: 1, fields: { items: ['id'], pager: [] } };

/**
 * The default signal is created anew for each call, so tiles don't share a number. A caller that
 * has to change the number itself passes its own signal, as the flight tile does.
 */
const tile = (
  kind: OfferKind,
  list: (query: AppListQuery) => Promise<{ pager: { total: number } }>,
  count = signal(0),
) => ({ ...kind, list, count, loading: signal(true) });

/** Shows the number of offers of each kind, with links to their lists. */
@Component({
  selector: 'app-offer-dashboard',
  imports: [
    HeaderButtonsComponent,
    IonAvatar,
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonSkeletonText,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    MenuBtnComponent,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './offer-dashboard-page.html',
  styleUrl: './offer-dashboard-page.css',
})
export class OfferDashboardPage {
  private readonly navController = inject(NavController);
  private readonly users = inject(UserService);
  private readonly flights = inject(FlightDataService);

  /**
   * Has to be declared above `tiles`, which passes it on while the fields are being initialised.
   */
  private readonly flightAll = signal(0);
  /**
   * The tiles appear in the order of these keys. `satisfies` demands a tile for each kind except
   * `rentcar`, so a kind added to `offerKinds` doesn't compile until it has one here.
   * `listFlights` is wrapped in an arrow function because it needs `this`; the other list
   * functions are passed bare.
   */
  protected readonly tiles = Object.values({
    package: tile(offerKinds.package, inject(PackageDataService).getListPackages),
    tour: tile(offerKinds.tour, inject(ExcursionDataService).getListExcursion),
    lodging: tile(lodging, inject(LodgingDataService).getListLodgings),
    rent_house: tile(offerKinds.rent_house, inject(RenthouseDataService).getListRenthouses),
    transfer: tile(offerKinds.transfer, inject(TransferDataService).getListTransfers),
    flight: tile(offerKinds.flight, (query) => this.listFlights(query), this.flightAll),
    activity: tile(offerKinds.activity, inject(ActivityDataService).getListActivitys),
  } satisfies Record<Exclude<keyof typeof offerKinds, 'rentcar'>, OfferTile>);

  /** Whether a request of the current visit has failed. */
  protected readonly failed = signal(false);
  protected readonly showSearchBar = signal(false);
  private readonly searchBar = viewChild<IonSearchbar>('box');
  private readonly visits = new Subject<void>();

  /**
   * For a signed-in user the load starts with the first truthy user state, and each further one
   * starts it again; guests pass at once with false. Errors inside `loadData` are caught there,
   * since an error that reached this pipeline would end it, and later visits would load nothing.
   */
  constructor() {
    // A new visit to the page cancels the requests of the previous one.
    this.visits
      .pipe(
        switchMap(() => (this.users.isLogin() ? this.users.getUserState().pipe(filter(Boolean)) : of(false))),
        switchMap((signedIn) => this.loadData(signedIn)),
        takeUntilDestroyed(),
      )
      .subscribe();
    // The query is undefined until the template renders the search bar, and the effect runs again
    // when that changes. The signal is read before the `await`, since an effect doesn't track
    // later reads.
    effect(async () => (await this.searchBar()?.getInputElement())?.focus());
  }

  /**
   * Ionic calls this also when it shows a kept page again, so the numbers are requested at each
   * visit.
   */
  ionViewWillEnter(): void {
    this.init();
  }

  protected init(): void {
    this.showSearchBar.set(false);
    this.visits.next();
  }

  protected async doSearch(search: string): Promise<void> {
    const state: SearchState = { search };
    await this.navController.navigateForward('/app/search', { state });
    // The bar stays until the navigation has ended and is closed for the time the user comes back.
    this.showSearchBar.set(false);
  }

  protected open({ path }: OfferKind): void {
    const state: BackBtnState = { backbtn: true };
    void this.navController.navigateForward(path, { state });
  }

  private loadData(signedIn: boolean): Observable<unknown> {
    this.failed.set(false);
    for (const { loading } of this.tiles) loading.set(true);
    // `EMPTY` completes at once, so for guests the counts start without a wait.
    const user = signedIn ? this.users.getUser(true) : EMPTY;
    const counts = this.tiles.map((offer) => this.loadCount(offer));
    // `concat` subscribes to the counts only after the user request has completed. If that request
    // fails, no count is requested, and the error is charged to all tiles. Errors of single counts
    // don't get here, as `loadCount` handles them.
    return concat(user, merge(...counts)).pipe(catchError((error) => this.fail(error, this.tiles)));
  }

  private loadCount(offer: OfferTile): Observable<unknown> {
    // `defer` delays the call of `list` until `concat` reaches the counts; a promise created
    // earlier would already be running. When a newer visit unsubscribes, a late response no longer
    // gets to `tap`, so it can't overwrite the newer number.
    return defer(() => offer.list(countQuery)).pipe(
      tap(({ pager }) => {
        offer.count.set(pager.total);
        offer.loading.set(false);
      }),
      catchError((error) => this.fail(error, [offer])),
    );
  }

  /** The tiles keep the numbers of the previous visit. */
  private fail(error: unknown, tiles: OfferTile[]): Observable<never> {
    console.error(error);
    this.failed.set(true);
    for (const { loading } of tiles) loading.set(false);
    // Completes instead of failing, so `merge` carries on with the other tiles.
    return EMPTY;
  }

  private async listFlights(query: AppListQuery) {
    // The number of flights changes often, so an old one is not kept.
    this.flightAll.set(0);
    const { go_items, return_items } = await this.flights.getListFlights(query);
    // Outward and return flights are counted together: totals of 12 and 9 give 21. A missing list
    // counts as 0. If the request fails, this line isn't reached and the tile stays at 0.
    return { pager: { total: (go_items?.pager.total ?? 0) + (return_items?.pager.total ?? 0) } };
  }
}
