/*
 * Describes a reservation with the records that belong to it, and loads these records. `readParts`
 * starts one list for each kind of record and returns without waiting, so each list fills or fails
 * on its own. Rooms take a second step: once their lines have arrived, `nameRooms` requests the
 * names of their features and gives each room signals that receive them. A room can thus be shown
 * before its names are known.
 */
import { signal, Signal } from '@angular/core';
import { OdooService } from '../../core/server/odoo-service';
import { FieldList, Many2onePair } from '../../core/server/records';
import { EntryList } from '../../shared/loading/entry-list';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { ViewedRecord } from '../common/view/back-office-view-page';

/**
 * Odoo sends `false` for an empty field, whatever its type, so these values need a check before
 * use.
 */
type Pair = Many2onePair | false;
type Text = string | false;

/**
 * The number arrays come with the reservation itself, while `ids` is added later by `getIds` of
 * the view page and may be absent. Mind the equal names: `booking_ids` and `line_ids` hold numbers
 * here, but lists of records inside `ids`.
 */
export interface ReservationRecord extends ViewedRecord {
  display_name: string;
  number: Text;
  state: Text;
  service_type: Text;
  product_id: Pair;
  sale_order_id: Pair;
  customer_id: Pair;
  team_id: Pair;
  commercial_id: Pair;
  confirmation_number: Text;
  reservation_number: Text;
  req_date: Text;
  end_date: Text;
  create_date: Text;
  confirmation_date: Text;
  service_regime_fee: Text;
  paid_customer: boolean;
  paid_supplier: boolean;
  note: Text;
  adult_count: number;
  child_count: number;
  baby_count: number;
  travel_origin_id: Pair;
  travel_destination_id: Pair;
  purchase_order_ids: number[];
  reservation_accommodation_ids: number[];
  booking_ids: number[];
  line_ids: number[];
  rent_room_price_ids: number[];
  registration_ids: number[];
  ids?: ReservationParts;
}

/** A room of a hotel, with the number of guests. */
export interface AccommodationLine {
  id: number;
  name: Text;
  reservation_id: Pair;
  product_id: Pair;
  accommodation_id: Pair;
  only_adults: boolean;
  req_date: Text;
  adults: number;
  children: number;
  babies: number;
}

export interface BookingLine {
  id: number;
  transport_class_id: Pair;
  seat_id: Pair;
}

export interface TravellerLine {
  id: number;
  pax_id: Pair;
  age: number;
}

/** A room of a rented house. The names of its features load later. */
export interface RoomLine {
  id: number;
  number: Text;
  room_pax_id: Pair;
  price: number | false;
  room_bed_type: Names;
  room_bath: Names;
  room_service: Names;
  room_other_details: Names;
}

export interface EventRegistration {
  id: number;
  name: Text;
  origin: Text;
  state: Text;
  event_id: Pair;
  event_ticket_id: Pair;
  phone: Text;
  partner_id: Pair;
  email: Text;
  country_id: Pair;
  create_date: Text;
}

/** Undefined while the names load. */
type Names = Signal<readonly Many2onePair[] | undefined>;
/**
 * The ids as the server sends them. `nameRooms` turns each array into a signal with names.
 */
type RoomIds = Record<'room_bed_type_ids' | 'room_bath_ids' | 'room_service_ids' | 'room_other_details_ids', number[]>;

/**
 * The records that belong to a reservation. Each list loads separately, so that the reservation doesn't wait for them.
 */
export interface ReservationParts {
  reservation_accommodation: EntryList<AccommodationLine>;
  booking_ids: EntryList<BookingLine>;
  line_ids: EntryList<TravellerLine>;
  rent_room_ids: EntryList<RoomLine>;
  event_registration: EntryList<EventRegistration>;
}

const ROOMS = 'rent.house.room.price';
const roomFields = [
  ...['number', 'room_pax_id', 'qty', 'txn_room_type', 'room_bed_type_ids', 'room_view_ids', 'room_bath_ids'],
  ...['room_service_ids', 'room_other_details_ids', 'price'],
];

/**
 * The returned lists are still loading, so callers have to cope with missing entries. Each call
 * creates new lists and reads the records again.
 */
export function readParts(odoo: OdooService, reservation: ReservationRecord): ReservationParts {
  // `retry` also starts the first load, before a view asks for the entries. The list gets a
  // function and not a promise, so that a later retry can send the request again.
  const listOf = <T>(read: () => Promise<readonly T[]>): EntryList<T> => {
    const list = new EntryList(read);
    list.retry();
    return list;
  };
  // Without ids there is nothing to ask, so the list becomes empty without a request.
  const read = async <T>(model: string, ids: number[], fields: FieldList): Promise<T[]> =>
    ids.length ? odoo.read<T>(model, ids, fields) : [];
  // The ids are taken out once, so a retry asks for the same records even if the reservation
  // object has been replaced since.
  const {
    reservation_accommodation_ids: accommodations,
    booking_ids: bookings,
    line_ids: travellers,
    rent_room_price_ids: rooms,
    registration_ids: registrations,
  } = reservation;
  return {
    reservation_accommodation: listOf(() =>
      read('travel.tour.reservation.accommodation', accommodations, OdooFieldLists.RESERVATION_ACCOMMODATION_FIELDS),
    ),
    booking_ids: listOf(() => read('travel.booking.line', bookings, ['transport_class_id', 'seat_id'])),
    line_ids: listOf(() => read('travel.tour.reservation.pax', travellers, ['pax_id', 'age'])),
    rent_room_ids: listOf(async () => {
      // At this point the lines have only the id arrays, although `RoomLine` already declares the
      // name signals. `nameRooms` has to add these before the rooms reach the list.
      const lines = await read<RoomLine & RoomIds>(ROOMS, rooms, roomFields);
      return nameRooms(odoo, lines);
    }),
    event_registration: listOf(() =>
      read('event.registration', registrations, [...OdooFieldLists.EVENT_REGISTRATION_FIELDS, 'phone']),
    ),
  };
}

/** Starts loading the names of the rooms' features. Names that can't be read are left out. */
function nameRooms(odoo: OdooService, rooms: readonly (RoomLine & RoomIds)[]): RoomLine[] {
  // The signal tells two cases apart: undefined while a request runs, and an array when it is
  // over. Without ids it starts as an empty array and no request is sent. A failed request ends
  // with an empty array too, so no row waits for ever.
  const getNames = (model: string | Promise<string>, ids: number[]): Names => {
    const names = signal<readonly Many2onePair[] | undefined>(ids.length ? undefined : []);
    // The model is awaited inside `ask`, so that a failure to find the model ends in the same
    // `catch` as a failure to read the names. A model given as plain text passes through `await`
    // unchanged.
    const ask = async () => names.set(await odoo.callList<Many2onePair>(await model, 'name_get', [ids], {}, true));
    if (ids.length) ask().catch(() => names.set([]));
    return names;
  };
  // Only the server knows the model of these records.
  const details = 'room_other_details_ids';
  // One room with such ids is enough to make the question about the model necessary.
  const hasDetails = rooms.some((room) => room[details].length);
  // The answer describes the field under its own name, and its `relation` is the name of the model
  // that the ids belong to.
  const getModel = async () =>
    (await odoo.call<Record<string, { relation: string }>>(ROOMS, 'fields_get', [[details], ['relation']]))[details]
      .relation;
  // The rooms share this one promise, so three rooms with details still cause a single
  // `fields_get` request. Without details, `getNames` sends nothing and never awaits the value.
  const detailModel = hasDetails ? getModel() : '';
  return rooms.map((room) => ({
    ...room,
    room_bed_type: getNames('rent.house.bed', room.room_bed_type_ids),
    room_bath: getNames('rent.house.bath', room.room_bath_ids),
    room_service: getNames('rent.house.service', room.room_service_ids),
    room_other_details: getNames(detailModel, room.room_other_details_ids),
  }));
}
