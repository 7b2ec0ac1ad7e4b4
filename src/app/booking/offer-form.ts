/*
 * Turns a booking into a list of rows and lets the user edit it through pickers and dialogs. The
 * kind of the booking names the parts to show, and each part is a function that builds its rows
 * from the booking's signals, so the list follows every edit without being stored here. Each tap
 * handler waits for its dialog, writes the answer into the shared booking object and then asks
 * that object for a new price. The edit has to come before the price request, since the request is
 * made from the booking alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, Signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Choice, DialogService } from '../core/dialogs/dialog-service';
import { dayjs } from '../core/language/dates';
import { Many2onePair } from '../core/server/records';
import { CalendarPicker } from '../shared/dates/calendar-picker';
import { DateTimePicker } from '../shared/dates/date-time-picker';
import { ChoiceField } from '../shared/fields/choice-field';
import { PersonsPopover } from '../shared/fields/persons-popover';
import { Booking, countPersons, newRooms } from './booking';
import { OfferRow } from './booking-kinds';

/** A row of the form. It is read-only without `tap`. */
interface OfferField {
  /** A text or a translation key. */
  label: string;
  text: string;
  icon?: string;
  /**
   * Gets the click event, which the rows for persons pass on to their popover. The other rows
   * ignore it.
   */
  tap?: (event: Event) => unknown;
}

/** The booking form. Each change requests a new price. */
@Component({
  selector: 'app-offer-form',
  imports: [ChoiceField, IonItem, IonList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-list lines="full">
      @for (field of getFields(); track $index) {
        @if (field.tap; as tap) {
          <app-choice-field
            [label]="field.label | translate"
            [text]="field.text"
            [icon]="field.icon!"
            (click)="tap($event)"
          />
        } @else {
          <ion-item>{{ field.label | translate }}: {{ field.text }}</ion-item>
        }
      }
    </ion-list>
  `,
  styleUrl: './booking.css',
})
export class OfferForm {
  private readonly dialogs = inject(DialogService);
  private readonly calendar = inject(CalendarPicker);
  private readonly dateTimes = inject(DateTimePicker);
  private readonly translate = inject(TranslateService);

  readonly booking = input.required<Booking>();

  /**
   * The variant's own name wins, and the general name is used if it is empty. Without loaded data
   * the list is empty.
   */
  private readonly roomTypes = computed(() =>
    (this.booking().data?.product_variant_ids ?? []).map(({ id, name, variant_name }) => {
      return { label: variant_name || name, value: id };
    }),
  );
  private readonly houseRooms = computed(() =>
    (this.booking().data?.rent_room_ids ?? []).map(({ id, display_name }) => ({ label: display_name, value: id })),
  );

  /** The rows of each part of the form. */
  private readonly fields: Record<OfferRow, (booking: Booking) => OfferField[]> = {
    // The signals of the booking arrive unread and are read when the row is built. As that happens
    // while the template renders, a change of a date renders the rows again.
    start: ({ req_date }) => [
      {
        label: 'CONTACT_OFFER_LABEL_CHECKIN',
        text: this.show(req_date, 'DD/MM/YY'),
        icon: 'calendar-outline',
        tap: () => this.onClick_DataPikerIn(),
      },
    ],
    end: ({ end_date }) => [
      {
        label: 'CONTACT_OFFER_LABEL_CHECKOUT',
        text: this.show(end_date, 'DD/MM/YY'),
        icon: 'calendar-outline',
        tap: () => this.onClick_DataPikerOut(),
      },
    ],
    nights: ({ night }) => [{ label: 'ONEPAGE_PAYMENT_LABEL_NUMNIGHT', text: String(night()) }],
    // Pickup and delivery show the time as well as the day. The last row has no `tap`, because the
    // number of days can't be edited directly.
    times: ({ req_date, end_date, night }) => [
      {
        label: 'RENTALCAR_PICKUP',
        text: this.show(req_date, 'DD/MM/YY HH:mm'),
        icon: 'time-outline',
        tap: () => this.pickTime('req_date'),
      },
      {
        label: 'RENTALCAR_DELIVER',
        text: this.show(end_date, 'DD/MM/YY HH:mm'),
        icon: 'time-outline',
        tap: () => this.pickTime('end_date'),
      },
      { label: 'COMUN_DAY', text: String(night()) },
    ],
    // If no variant is chosen, null matches no choice and the text is empty.
    roomType: ({ product_id }) => [
      {
        label: 'CONTACT_OFFER_LABEL_TYPE_HAB',
        text: labelsOf(this.roomTypes(), [product_id()]),
        icon: 'bed-outline',
        tap: () => this.chooseRoomType(),
      },
    ],
    // One row for the number of rooms, followed by one for each room. With rooms of 2 and 1
    // persons, the first row says 2 Hab and a total of 3, and the rows below show 2 and 1.
    rooms: ({ habs, totalPersons }) => [
      {
        label: 'CONTACT_OFFER_LABEL_QTY_HAB',
        text: `${habs().length} Hab, ${this.personsOf(totalPersons())}`,
        icon: 'bed-outline',
        tap: () => this.chooseQTYHab(),
      },
      ...habs().map((room, index) => ({
        label: `${this.translate.instant('CONTACT_OFFER_LABEL_HAB')} ${index + 1}`,
        text: this.personsOf(countPersons(room)),
        icon: 'people-outline',
        // Positions count from 1, whereas the index counts from 0. The row for the whole booking
        // passes no position at all.
        tap: (event: Event) => this.onClick_PersonsPopover(event, index + 1),
      })),
    ],
    persons: (booking) => [
      {
        label: 'CONTACT_OFFER_LABEL_PERSONS',
        text: this.personsOf(countPersons(booking)),
        icon: 'people-outline',
        tap: (event) => this.onClick_PersonsPopover(event),
      },
    ],
    route: ({ data }) => [
      ...getPlace('PELARIN_PRODUCT_LABEL_ORIGIN_PLACE', data?.travel_origin_id),
      ...getPlace('PELARIN_PRODUCT_LABEL_DESTINY_PLACE', data?.travel_destination_id),
    ],
    stations: ({ data }) => [
      ...getPlace('RENTALCAR_PICKUP', data?.pickup_place_id),
      ...getPlace('RENTALCAR_DELIVER', data?.deliver_place_id),
    ],
    houseRooms: ({ selectHab }) => [
      {
        label: 'PELARIN_RENTHOUSE_SELECT_ROOMS',
        text: labelsOf(this.houseRooms(), selectHab()),
        icon: 'bed-outline',
        tap: () => this.chooseHouseRooms(),
      },
    ],
  };

  protected getFields(): OfferField[] {
    const booking = this.booking();
    // The order of `kind.rows` is the order on the screen. A part may give several rows or none,
    // hence the flattening.
    return booking.kind.rows.flatMap((row) => this.fields[row](booking));
  }

  private async onClick_DataPikerIn(): Promise<void> {
    const { req_date, date_today } = this.booking();
    const day = await this.calendar.pickDay(req_date(), { from: date_today, showYears: true });
    // Passes no end date, so `setDates` decides what becomes of the old one. A dismissed picker
    // changes nothing and requests no price.
    if (day) this.changeDates(day);
  }

  private async onClick_DataPikerOut(): Promise<void> {
    const { req_date, end_date, date_today } = this.booking();
    const stay = { start: req_date(), end: end_date() };
    const range = await this.calendar.pickEnd('CONTACT_OFFER_LABEL_CHECKOUT', stay, date_today);
    // The picker answers with a whole range, so both dates are taken from it.
    if (range) this.changeDates(range.start, range.end);
  }

  /** The picker doesn't convert time zones. */
  private async pickTime(field: 'req_date' | 'end_date'): Promise<void> {
    const booking = this.booking();
    const request = { value: booking[field](), withTime: true, min: booking.date_today, minutes: [0, 15, 30, 45] };
    const picked = await this.dateTimes.pick(request);
    if (!picked) return;
    // Reading the picked text as UTC keeps the time on the clock: 2030-05-01T10:15 becomes
    // 2030-05-01T10:15:00Z wherever the device is. Local parsing would shift it by the device's
    // offset.
    const time = dayjs.utc(picked).format();
    // A new pickup time leaves the end to `setDates`, while a new delivery time is sent together
    // with the unchanged start.
    if (field === 'req_date') this.changeDates(time);
    else this.changeDates(booking.req_date(), time);
  }

  private async chooseRoomType(): Promise<void> {
    const { product_id } = this.booking();
    const answer = await this.dialogs.choose('CONTACT_OFFER_LABEL_TYPE_HAB', this.roomTypes(), product_id()!);
    if (!answer?.value) return;
    product_id.set(answer.value);
    this.onEvent_changePrice();
  }

  /** After a change of the number of rooms, each room has one adult. */
  private async chooseQTYHab(): Promise<void> {
    const { habs } = this.booking();
    const options = [1, 2, 3, 4, 5].map((count) => ({ label: String(count), value: count }));
    const answer = await this.dialogs.choose('CONTACT_OFFER_LABEL_QTY_HAB', options, habs().length);
    if (!answer?.value) return;
    // Choosing the same number again keeps the persons already entered: two rooms with 3 and 1
    // persons stay so. Only another number replaces the rooms.
    if (answer.value !== habs().length) habs.set(newRooms(answer.value));
    this.onEvent_changePrice();
  }

  private async chooseHouseRooms(): Promise<void> {
    const { selectHab } = this.booking();
    const rooms = await this.dialogs.chooseSeveral('PELARIN_RENTHOUSE_SELECT_ROOMS', this.houseRooms(), selectHab());
    // An empty list is truthy, so deselecting all rooms is applied. Only a missing answer leaves
    // the selection as it was.
    if (!rooms) return;
    selectHab.set(rooms);
    this.onEvent_changePrice();
  }

  /** Edits the persons of a room (from 1) or of the whole booking. Changes apply at once, even if it is dismissed. */
  private async onClick_PersonsPopover(event: Event, habposition?: number): Promise<void> {
    const options = { label: 'CONTACT_OFFER_LABEL_PERSONS', cssClass: 'personCounterPopover' };
    // The popover gets the booking itself and edits it directly, so there is no answer to read.
    // The price is requested once, after it has closed.
    await this.dialogs.ask(PersonsPopover, { page: this.booking(), habposition }, options, event);
    this.onEvent_changePrice();
  }

  private onEvent_changePrice(): void {
    this.booking().updatePrice();
  }

  /** Formats a date as it is sent. */
  private show(date: Signal<string>, format: string): string {
    // UTC matches the way picked times are stored. In local time, a late hour could appear as the
    // next day.
    return dayjs.utc(date()).format(format);
  }

  /**
   * Only 1 takes the singular, so 0 is shown with the plural.
   */
  private personsOf(count: number): string {
    const label = count === 1 ? 'CONTACT_OFFER_LABEL_PERSON' : 'CONTACT_OFFER_LABEL_PERSONS';
    return `${count} ${this.translate.instant(label)}`;
  }

  private changeDates(start: string, end?: string): void {
    this.booking().setDates(start, end);
    this.onEvent_changePrice();
  }
}

/**
 * Keeps the order of the choices, not that of the selection: with A=1, B=2 and C=3, the selection
 * [3, 1] gives 'A, C'.
 */
const labelsOf = <Value>(choices: readonly Choice<Value>[], chosen: readonly (Value | null)[]): string =>
  choices
    .filter(({ value }) => chosen.includes(value))
    .map(({ label }) => label)
    .join(', ');

/**
 * Returns a list so that callers can spread it: a missing place adds no row instead of an empty
 * one.
 */
const getPlace = (label: string, place?: Many2onePair | false): OfferField[] =>
  place ? [{ label, text: place[1] }] : [];
