import { ChangeDetectionStrategy, Component, computed, inject, signal, WritableSignal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { loadOfPage, overtaken } from '../../core/async/latest-load';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';
import { overlayOfPage } from '../../core/dialogs/overlay-of-page';
import { placeTimeNow } from '../../core/language/dates';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { ListHeader } from '../common/list-header';
import { AppListQuery } from '../services/catalogue-query';
import { FlightListFields } from '../services/field-tables';
import { FlightDataService, FlightRecord } from '../services/flight-data-service';
import { FlightCard } from './flight-card';
import { FlightFooter } from './flight-footer';
import { FlightListFilter, Journey } from './flight-list-filter';
import { FlightListModal, FlightPicks } from './flight-list-modal';
import { FlightPrice } from './flight-price';

interface FlightListState extends BackBtnState {
  /** Ids of the airports that are selected at first. */
  home_origin_value?: number | string;
  home_destination_value?: number | string;
}

const routeOf = (flight: FlightRecord | null) => flight?.product_tmpl_id[0]?.id;

/** Leaves out the first flight on the same route as the one selected for the other direction. */
function withoutSameRoute(flights: readonly FlightRecord[], other: FlightRecord | null): readonly FlightRecord[] {
  const same = other && flights.find((flight) => routeOf(flight) && routeOf(flight) === routeOf(other));
  return same ? flights.filter((flight) => flight !== same) : flights;
}

/**
 * Sorts the earliest flight first, then flights without a time, and last those that have already left. These stay in the
 * list, because it may be earlier at their airport than on the phone.
 */
function sortFlights(flights: FlightRecord[]): FlightRecord[] {
  const now = placeTimeNow().format('YYYY-MM-DD HH:mm:ss');
  const groupOf = ({ date_planned }: FlightRecord) => (!date_planned ? 1 : date_planned < now ? 2 : 0);
  return flights.sort(
    (a, b) => groupOf(a) - groupOf(b) || String(a.date_planned).localeCompare(String(b.date_planned)),
  );
}

/** The return flight must start at the airport where the outbound flight lands, and not before it has landed. */
function areInOrder(go: FlightRecord | null, back: FlightRecord | null): boolean {
  const [landing] = go?.product_tmpl_id[0]?.airport_destination_id ?? [];
  const [start] = back?.product_tmpl_id[0]?.airport_origin_id ?? [];
  if (landing && start && landing.id !== start.id) return false;
  return !go?.arrival_date || !back?.date_planned || go.arrival_date <= back.date_planned;
}

/** Searches outbound and return flights. */
@Component({
  selector: 'app-flight-list',
  imports: [
    FlightCard,
    FlightFooter,
    FlightListFilter,
    InfoBoxComponent,
    IonContent,
    IonIcon,
    IonSegment,
    IonSegmentButton,
    ListHeader,
    LoadErrorBox,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flight-list-page.html',
  styleUrl: './flight-list-page.css',
})
export class FlightListPage implements FlightPicks, ViewWillEnter {
  private readonly flights = inject(FlightDataService);
  private readonly overlay = overlayOfPage();
  private readonly dialogs = inject(DialogService);
  private readonly searches = loadOfPage();
  private readonly price = new FlightPrice('PELARIN_FLIGHT_PRICE_PERSON');

  private readonly state = injectOpeningState<Partial<FlightListState>>() ?? {};
  protected readonly have_backButton = signal(!!this.state.backbtn);
  protected readonly home_origin_value = signal(this.state.home_origin_value);
  protected readonly home_destination_value = signal(this.state.home_destination_value);

  protected readonly journeyselector = signal<Journey>('roundtrip');
  private readonly onlyGoFlight = computed(() => this.journeyselector() === 'one_way');
  /** Undefined until the user changes the filter. */
  private filterbyValue?: () => AppListQuery;
  /** The user has chosen something. */
  private isInUse = false;

  /** All flights found. */
  private readonly datas_go_all = signal<readonly FlightRecord[]>([]);
  private readonly datas_return_all = signal<readonly FlightRecord[]>([]);
  readonly selected_item_go = signal<FlightRecord | null>(null);
  readonly selected_item_return = signal<FlightRecord | null>(null);
  /**
   * The flights that fit the one selected for the other direction. Outbound flights aren't filtered by time or place:
   * selecting one that doesn't fit clears the return flight.
   */
  readonly datas_go = computed(() => withoutSameRoute(this.datas_go_all(), this.selected_item_return()));
  readonly datas_return = computed(() => {
    const go = this.selected_item_go();
    return withoutSameRoute(this.datas_return_all(), go).filter((back) => areInOrder(go, back));
  });
  protected readonly showProblemBox = signal(false);
  /** Whether the search has succeeded. */
  protected readonly hasLoadList = signal(false);

  protected readonly ways = computed(() => [
    {
      go: true,
      title: 'PELARIN_GO_FLIGHT2',
      prompt: 'PELARIN_GO_FLIGHT_SELECT',
      datas: this.datas_go(),
      selected: this.selected_item_go(),
    },
    ...(this.onlyGoFlight()
      ? []
      : [
          {
            go: false,
            title: 'PELARIN_RETURN_FLIGHT2',
            prompt: 'PELARIN_RETURN_FLIGHT_SELECT',
            datas: this.datas_return(),
            selected: this.selected_item_return(),
          },
        ]),
  ]);

  /** Id of the outbound flight once the trip is complete. */
  protected readonly buyFlightGoId = computed(() =>
    this.onlyGoFlight() || this.selected_item_return() ? this.selected_item_go()?.id : undefined,
  );
  protected readonly buyFlightMsg = this.price.buyFlightMsg;
  /** An unknown price doesn't prevent the booking, because the next page requests it again. */
  protected readonly canBuy = computed(() => {
    const { price } = this.buyFlightMsg();
    return price === undefined || price > 0;
  });

  /** Searches again. The selected flights stay selected if they are still available. */
  ionViewWillEnter(): void {
    void this.getListDatas();
  }

  protected onClickFind(journey: unknown): void {
    this.journeyselector.set(journey as Journey);
    this.init();
  }

  protected onChangeListFilter(value: () => AppListQuery): void {
    this.filterbyValue = value;
    this.init();
  }

  /** Starts a new search. */
  private init(): void {
    this.isInUse = true;
    this.clear();
    void this.getListDatas();
  }

  protected onClick_Modal_List(go: boolean): void {
    const label = go ? 'PELARIN_GO_FLIGHT' : 'PELARIN_RETURN_FLIGHT';
    void this.dialogs.ask(FlightListModal, { go, page: this }, { label, cssClass: 'customAlertBig' });
  }

  itemGoSelected(flight: FlightRecord): void {
    this.pick(flight, this.selected_item_go, this.selected_item_return);
  }

  itemReturnSelected(flight: FlightRecord): void {
    this.pick(flight, this.selected_item_return, this.selected_item_go);
  }

  protected readonly onClickBuy = oneAtATime(() =>
    this.flights.openItemView(this.buyFlightGoId()!, this.onlyGoFlight() ? 0 : this.selected_item_return()!.id),
  );

  /**
   * Selects a flight; a second tap clears the selection. Also clears the other flight if the two don't fit together.
   */
  private pick(
    flight: FlightRecord,
    picked: WritableSignal<FlightRecord | null>,
    other: WritableSignal<FlightRecord | null>,
  ): void {
    picked.update((before) => (before?.id === flight.id ? null : flight));
    const isSameRoute = picked() && routeOf(flight) && routeOf(flight) === routeOf(other());
    if (isSameRoute || !areInOrder(this.selected_item_go(), this.selected_item_return())) other.set(null);
    this.showBuy();
  }

  private showBuy(): void {
    const flight_id = this.buyFlightGoId();
    if (flight_id) void this.price.ask({ flight_id, trip_type: this.journeyselector() });
    else this.price.forget();
  }

  private clear(): void {
    this.hasLoadList.set(false);
    this.datas_go_all.set([]);
    this.datas_return_all.set([]);
    this.selected_item_go.set(null);
    this.selected_item_return.set(null);
    this.price.forget();
  }

  private async getListDatas(): Promise<void> {
    this.overlay.show(this.isInUse);
    const found = await this.searches.run(() => this.search()).catch(() => null);
    if (found === overtaken) return;
    this.overlay.hide();
    this.showProblemBox.set(!found);
    if (!found) return;
    this.hasLoadList.set(true);
    this.datas_go_all.set(found.go);
    this.datas_return_all.set(found.back);
    const renew = (flights: FlightRecord[]) => (picked: FlightRecord | null) =>
      flights.find(({ id }) => id === picked?.id) ?? null;
    this.selected_item_go.update(renew(found.go));
    this.selected_item_return.update(renew(found.back));
    this.showBuy();
  }

  private async search(): Promise<{ go: FlightRecord[]; back: FlightRecord[] }> {
    const { go_items, return_items } = await this.flights.getListFlights({
      fields: { items: FlightListFields, pager: [] },
      sorting: 'date_planned_desc',
      page: 1,
      // The server sends the latest flights first. The page must contain all, as those of the chosen day come last.
      step: 1000,
      ...(this.filterbyValue && { ...this.filterbyValue(), journeyselector: this.journeyselector() }),
    });
    if (!go_items || !(return_items || this.onlyGoFlight())) throw new Error('The answer lacks a way.');
    return { go: sortFlights(go_items.items), back: sortFlights(return_items?.items ?? []) };
  }
}
