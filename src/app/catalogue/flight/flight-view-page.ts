/*
 * Shows the flights handed over in the navigation state, collects the passengers with their seats,
 * keeps the total price up to date and starts the checkout. The signal `data` holds the flights,
 * and `ways` turns them into one entry for each flight, from which the title, price request and
 * order are derived. The three passenger groups hold the other half of the state. `trip` joins
 * both halves for the price request as well as for the order. If the server rolls an order back,
 * the flights are read again, lost seats are cleared and the price is asked anew.
 */
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { showDate } from '../../core/language/show-date';
import { askBeforeLeaving, FormPage } from '../../core/navigation/ask-before-leaving';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { OdooService } from '../../core/server/odoo-service';
import { PositionRecord } from '../../core/server/records';
import { isRolledBack } from '../../core/server/server-error';
import { UserService } from '../../core/session/user-service';
import { openQrView } from '../../shared/dialogs/qr-view-component';
import { openShareMenu } from '../../shared/dialogs/share-social-menu-component';
import { CounterRow } from '../../shared/fields/counter-row';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { ViewExpandableHeaderDirective } from '../../shared/headers/view-expandable-header-directive';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { NeedLoginBox } from '../../shared/loading/need-login-box';
import { checkoutOpener } from '../checkout/checkout-opener';
import { CheckList } from '../common/check-list';
import { NamedRecord } from '../services/catalogue-records';
import { FlightDataService, FlightItemRecord, FlightReply, FlightViewState } from '../services/flight-data-service';
import { flightTimeFormat } from './flight-card';
import { FlightFooter } from './flight-footer';
import { FlightPassenger, freeSeats, SeatOfWay } from './flight-passenger';
import { FlightPrice, FlightPriceRequest } from './flight-price';
import { FlightSeats } from './flight-seats';
import { FlightSummary } from './flight-summary';
import { PassengerGroup } from './passenger-group';

/**
 * One flight with its direction. `seat` is also the name of the passenger's signal for that
 * direction, so `passenger[seat]` reaches the right seat.
 */
interface FlightWay {
  flight: FlightItemRecord;
  seat: SeatOfWay;
  /** Translation keys. */
  title: string;
  services: string;
  seats: string;
}

/**
 * Keyed by direction, so `ways` can spread the matching keys into each entry.
 */
const texts: Record<SeatOfWay, Pick<FlightWay, 'title' | 'services' | 'seats'>> = {
  seat_go: {
    title: 'PELARIN_FLIGHT_DEPARTURE',
    services: 'PELARIN_FLIGHT_DEPARTURE_SERVICES',
    seats: 'PELARIN_FLIGHT_DEPARTURE_SEATS',
  },
  seat_return: {
    title: 'PELARIN_FLIGHT_RETURN',
    services: 'PELARIN_FLIGHT_RETURN_SERVICES',
    seats: 'PELARIN_FLIGHT_RETURN_SEAT',
  },
};

/** The chosen flights, their passengers with seats, and the total price. */
@Component({
  selector: 'app-flight-view',
  imports: [
    BackBtnComponent,
    CheckList,
    CounterRow,
    FlightFooter,
    FlightSeats,
    FlightSummary,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonTitle,
    IonToolbar,
    NeedLoginBox,
    TranslatePipe,
    ViewExpandableHeaderDirective,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flight-view-page.html',
  styleUrl: './flight-view-page.css',
})
export class FlightViewPage implements FormPage {
  private readonly odoo = inject(OdooService);
  private readonly flights = inject(FlightDataService);
  private readonly users = inject(UserService);
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);
  private readonly openCheckout = checkoutOpener();
  private readonly price = new FlightPrice('PELARIN_FLIGHT_PRICE_TOTAL');

  /** The address doesn't name the return flight. */
  readonly hasSharedAddress = true;

  protected readonly toolbar = viewChild.required(IonToolbar, { read: ElementRef });
  /**
   * True for a guest. `flight` is then undefined, which also keeps the constructor from asking for
   * a price.
   */
  protected readonly needLogin = signal(!this.users.isLogin());
  protected readonly buyFlightMsg = this.price.buyFlightMsg;

  /**
   * Without navigation state this is an empty object, so `ways` is empty rather than failing.
   */
  private readonly data = signal<FlightReply>(injectOpeningState<FlightViewState>()?.data ?? {});
  /** The outbound flight and, for a round trip, the return flight. */
  protected readonly ways = computed((): FlightWay[] => {
    // `flight` stands in only where `flight_go` is undefined. A reply { flight: [A] } gives one
    // entry with `seat_go`; { flight_go: [A], flight_return: [B] } gives A with `seat_go`, then B
    // with `seat_return`. The outbound flight must stay first, because `reserve` and
    // `clearSoldSeats` tell the two apart by position.
    const { flight, flight_go = flight, flight_return } = this.data();
    return [
      ...(flight_go ?? []).map((flight) => ({ flight, seat: 'seat_go' as const, ...texts.seat_go })),
      ...(flight_return ?? []).map((flight) => ({ flight, seat: 'seat_return' as const, ...texts.seat_return })),
    ];
  });
  /** The flight that represents the trip in title, QR code and shared links; undefined for guests. */
  protected readonly flight = computed(() => (this.needLogin() ? undefined : this.ways().at(0)?.flight));
  /**
   * Flights 7 and 9 give { flights: [7, 9] }. Without flights, the position is the flight list
   * instead.
   */
  protected readonly recoveryPosition = computed((): PositionRecord => {
    const flights = this.ways().map(({ flight }) => flight.id);
    return flights.length ? { flights } : { isDirectPage: true, pageName: '/app/transport/flight' };
  });

  /**
   * A group calls `inject` while it is created, so the groups have to be made here in field
   * initializers and not later in an event handler.
   */
  private readonly adultsIds = new PassengerGroup('adult', 'PELARIN_ADULT', 'CONTACT_OFFER_LABEL_ADULTS');
  private readonly childrenIds = new PassengerGroup(
    'child',
    'PELARIN_CHILDREN',
    'CONTACT_OFFER_LABEL_CHILD_TOP',
    'CONTACT_OFFER_LABEL_CHILD_SUB',
  );
  private readonly babiesIds = new PassengerGroup(
    'baby',
    'PELARIN_BABY',
    'CONTACT_OFFER_LABEL_BABIES_TOP',
    'CONTACT_OFFER_LABEL_BABIES_SUB',
  );
  protected readonly groups = [this.adultsIds, this.childrenIds, this.babiesIds];
  /**
   * Adults come first, then children, then babies. The seat lists of a request follow this order.
   */
  protected readonly passengers = computed(() => this.groups.flatMap(({ list }) => list()));
  /**
   * Only the directions of this trip are passed on, so a one-way trip asks about `seat_go` alone.
   */
  protected readonly canBuy = computed(() => {
    const seats = this.ways().map(({ seat }) => seat);
    return this.passengers().every((passenger) => passenger.isComplete(seats));
  });

  constructor() {
    // The check is needed because `getFlightPrice` reads the first entry of `ways`, which doesn't
    // exist when the page opens without flights.
    if (this.flight()) this.getFlightPrice();
    askBeforeLeaving(this);
  }

  /**
   * One passenger with an entry is enough. Passengers taken off the list no longer count.
   */
  hasChanges(): boolean {
    return this.passengers().some((passenger) => !passenger.isBlank());
  }

  protected namesOf(services: readonly NamedRecord[]): string[] {
    return services.map(({ display_name }) => display_name);
  }

  /**
   * Hands over the signals themselves, not their current values.
   */
  protected fieldsOf({ passport, name_pass }: FlightPassenger) {
    return [
      { name: 'passport', label: 'PELARIN_PASSPORT', value: passport },
      { name: 'name_pass', label: 'CRM_EDIT_LABEL_NAME_PH', value: name_pass },
    ];
  }

  protected onClick_QR({ id }: FlightItemRecord): void {
    void openQrView(this.dialogs, `/web/image/travel.booking/${id}`);
  }

  protected onClick_Share(event: Event, flight: FlightItemRecord): void {
    void openShareMenu(this.dialogs, event, flight);
  }

  protected onClick_Upd_Passengers(group: PassengerGroup, count: number): void {
    // The count has to change first, since the price request is built from the current list.
    group.setCount(count);
    this.getFlightPrice();
  }

  protected getFlightPrice(): void {
    // Needs at least one flight, or reading `flight` of undefined throws.
    void this.price.ask({ flight_id: this.ways()[0].flight.id, ...this.trip() });
  }

  /**
   * An arrow function keeps `this` when the handler is passed on as a value. The facts are fixed
   * at the moment of the click, while `reserve` reads passengers and seats only when it is called.
   */
  protected readonly onClickBuy = () => this.openCheckout({ reserve: () => this.reserve(), facts: this.getFacts() });

  /** The passengers and the times of the flights, which the server stores only in the order's note. */
  private getFacts(): string {
    const people = this.passengers().map(({ label, name_pass, passport }) => `${label}: ${name_pass()}, ${passport()}`);
    const flights = this.ways().map(({ title, flight }) => {
      return `${this.translate.instant(title)}: ${showDate(flight.date_planned, flightTimeFormat, true)}`;
    });
    // One line for each passenger, then one for each flight.
    return [...people, ...flights].join('\n');
  }

  private async reserve(): Promise<void> {
    // `back` is undefined for a one-way trip. Spreading undefined adds nothing, so the order then
    // has no key `flight_return`.
    const [go, back] = this.ways();
    const order = {
      flight: go.flight.id,
      ...this.trip(),
      adult_count: this.adultsIds.list().length,
      child_count: this.childrenIds.list().length,
      baby_count: this.babiesIds.list().length,
      // The server calculates the price again.
      price_unit: null,
      ...(back && { flight_return: back.flight.id }),
    };
    try {
      await this.odoo.sendRequest('/shop/flight/checkout', order);
    } catch (error) {
      // After a lost connection, the seats may have been sold to this user.
      if (isRolledBack(error)) await this.clearSoldSeats().catch(console.error);
      // Passed on in any case, so that the caller learns that the order failed. An error while
      // reading the flights again is only logged and can't replace this one.
      throw error;
    }
  }

  /** Reads the flights again and clears the seats that somebody else has bought meanwhile. */
  private async clearSoldSeats(): Promise<void> {
    const [go, back] = this.ways().map(({ flight }) => flight.id);
    // Must come before the loops, which compare the chosen seats with the `line_ids` of the new
    // reply.
    this.data.set(await this.flights.getItemData(go, back));
    for (const { flight, seat } of this.ways()) {
      for (const passenger of this.passengers()) {
        // Asked anew for each passenger, because earlier rounds may have cleared seats of the
        // passengers passed in.
        const free = freeSeats(flight.line_ids, seat, passenger, this.passengers());
        // With seats 14 and 15 free, a passenger on seat 12 loses it and one on 14 keeps it.
        // Without a seat the id is undefined, and the signal is set to null.
        if (!free.some(({ id }) => id === passenger[seat]()?.id)) passenger[seat].set(null);
      }
    }
    // The cleared seats are part of the price request, so the earlier total no longer belongs to
    // this trip.
    this.getFlightPrice();
  }

  /** The type of trip and the chosen seats. */
  private trip(): Omit<FlightPriceRequest, 'flight_id'> {
    // Gives one entry for each passenger, so both seat lists have the same length and order. Two
    // flights make a round trip with `return_seats`; a single one leaves that key out.
    const seats = (way: SeatOfWay) => this.passengers().map((passenger) => passenger.seatEntry(way));
    const go_seats = seats('seat_go');
    return this.ways().length > 1
      ? { trip_type: 'roundtrip', go_seats, return_seats: seats('seat_return') }
      : { trip_type: 'one_way', go_seats };
  }
}
