/*
 * Turns a reservation and its related records into label and value rows, and into plain cells for
 * seats and travellers. The computed signals derive from the `data` input, so a new reservation
 * object refreshes them, and they pick up the lists under `ids` when these have entries. The
 * methods each format one line and keep no state. Pairs from the server are reduced to their
 * names.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RenthouseDataService } from '../../catalogue/services/renthouse-data-service';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { ListState } from '../common/view/list-state';
import { stateBadge } from '../common/view/state-badge';
import { ReservationCard } from './reservation-card';
import { EventRegistrationStatusPipe } from './reservation-pipes';
import { AccommodationLine, EventRegistration, ReservationRecord, RoomLine } from './reservation-record';

/**
 * A pair holds the id first and the name second: [7, 'Double'] gives 'Double'. An empty field
 * stays `false`.
 */
const nameOf = (pair: Many2onePair | false): string | false => pair && pair[1];
/**
 * Undefined pairs mean that the names are still loading, so the row has no value and counts as one
 * awaited entry. With [[1, 'Shower'], [2, 'Bath']] the value is 'Shower, Bath' and nothing is
 * awaited. An empty array also has nothing awaited, and its joined text is empty.
 */
const namesRow = (label: string, pairs: readonly Many2onePair[] | undefined): RecordRow => ({
  label,
  value: pairs?.map(([, name]) => name).join(', '),
  missing: '-',
  awaited: pairs ? 0 : 1,
});

/** The contents of a reservation on the selected tab. The tabs depend on the type of service. */
@Component({
  selector: 'app-reservation-composition',
  imports: [ListState, NgTemplateOutlet, RecordRows, ReservationCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './reservation-composition.html',
  styleUrl: './reservation-composition.css',
})
export class ReservationComposition {
  private readonly houses = inject(RenthouseDataService);
  private readonly yesNo = new TrueFalsePipe();
  private readonly status = new EventRegistrationStatusPipe();

  readonly data = input.required<ReservationRecord>();
  /**
   * The view page passes the value of its selected tab, such as 'composition_lodging' or
   * 'composition_transport'.
   */
  readonly tab = input.required<string>();

  protected readonly persons = computed((): RecordRow[] => {
    const { adult_count, child_count, baby_count } = this.data();
    return this.countRows(adult_count, child_count, baby_count);
  });
  protected readonly way = computed((): RecordRow[] => [
    { label: 'PELARIN_PRODUCT_LABEL_ORIGIN', value: nameOf(this.data().travel_origin_id) },
    { label: 'PELARIN_PRODUCT_LABEL_DESTINY', value: nameOf(this.data().travel_destination_id) },
  ]);
  /**
   * One array for each booking line, with the class before the seat. The result is undefined until
   * `ids` exists and its list has entries, whereas a reservation without bookings ends up with an
   * empty array.
   */
  protected readonly seats = computed(() =>
    this.data()
      .ids?.booking_ids.entries()
      ?.map((line) => [nameOf(line.transport_class_id), nameOf(line.seat_id)]),
  );
  /**
   * The age becomes text, so a baby of age 0 gives '0' and not a falsy cell. As with the seats,
   * undefined means that there are no entries yet.
   */
  protected readonly travellers = computed(() =>
    this.data()
      .ids?.line_ids.entries()
      ?.map((line) => [nameOf(line.pax_id), String(line.age)]),
  );

  /**
   * The numbers become text because a count of 0 is a real answer: '0' is truthy, while the number
   * 0 would look like an empty value.
   */
  protected countRows(adults: number, children: number, babies: number): RecordRow[] {
    return [
      { label: 'CONTACT_OFFER_LABEL_ADULTS', value: String(adults) },
      { label: 'CONTACT_OFFER_LABEL_CHILD_TOP', value: String(children) },
      { label: 'CONTACT_OFFER_LABEL_BABIES_TOP', value: String(babies) },
    ];
  }

  /**
   * An empty date is passed on as `false` instead of being formatted. The row about adults has no
   * `optional` flag, because a yes or no always has something to show.
   */
  protected accommodationRows(line: AccommodationLine): RecordRow[] {
    return [
      { label: 'CRM_RESERVATION', value: nameOf(line.reservation_id), optional: true },
      { label: 'CRM_RESERVATION_PRODUCT', value: nameOf(line.product_id), optional: true },
      { label: 'PELARIN_HOME_LODGING_LABEL', value: nameOf(line.accommodation_id), optional: true },
      { label: 'CRM_RESERVATION_ONLY_ADULTS', value: this.yesNo.transform(line.only_adults) },
      {
        label: 'COMUN_DATE',
        value: line.req_date && showDate(line.req_date, 'DD/MM/YY HH:mm:ss', true),
        optional: true,
      },
    ];
  }

  protected getImgRentHouseRoom(id: number): string {
    return this.houses.getImgRenthouseRoom(id, 0, 150);
  }

  /**
   * Reading the four name signals here makes the calling template depend on them, so the rows are
   * refreshed as each set of names arrives, although the room object itself stays the same. A
   * price of `false` counts as 0 and is shown as an amount.
   */
  protected roomRows(room: RoomLine): RecordRow[] {
    return [
      { label: 'PELARIN_RENTHOUSE_PAX', value: nameOf(room.room_pax_id), missing: '' },
      { label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_PRICE', value: showMoney(room.price || 0) },
      namesRow('PELARIN_RENTHOUSE_BED', room.room_bed_type()),
      namesRow('PELARIN_RENTHOUSE_BATH', room.room_bath()),
      namesRow('PELARIN_RENTHOUSE_SERVICES', room.room_service()),
      namesRow('PELARIN_RENTHOUSE_OTHER_SERVICES', room.room_other_details()),
    ];
  }

  protected badgeOf({ state }: EventRegistration) {
    return stateBadge(state, this.status);
  }

  /**
   * Builds the rows for all fields first and removes the empty ones at the end, so the rows need
   * no `optional` flags.
   */
  protected registrationRows(registration: EventRegistration): RecordRow[] {
    const { name, phone, email, create_date } = registration;
    const rows: RecordRow[] = [
      { label: 'CRM_RESERVATION_EVENT', value: nameOf(registration.event_id) },
      { label: 'CRM_EVENT_REGISTRATION_TICKET', value: nameOf(registration.event_ticket_id) },
      { label: 'CRM_EVENT_REGISTRATION_ASSISTANT', value: name },
      { label: 'CRM_COMUN_PHONE', value: phone },
      { label: 'CONTACT_INFORMATION_LABEL', value: nameOf(registration.partner_id) },
      { label: 'CRM_COMUN_EMAIL', value: email },
      { label: 'CRM_COMUN_ADDRESS_PH6', value: nameOf(registration.country_id) },
      { label: 'COMUN_DATE', value: create_date && showDate(create_date, 'DD/MM/YY HH:mm:ss') },
    ];
    // Drops rows whose value is `false` or empty text. A registration with only a name and an
    // email keeps two of its eight rows.
    return rows.filter(({ value }) => value);
  }
}
