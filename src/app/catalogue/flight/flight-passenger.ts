import { signal } from '@angular/core';
import { SeatLine } from '../services/flight-data-service';

export type PassengerKind = 'adult' | 'child' | 'baby';
/** The property of a passenger that holds the seat for one direction. */
export type SeatOfWay = 'seat_go' | 'seat_return';

/** A seat in the format of the server; " " means that nothing is chosen. */
export interface FlightSeatEntry {
  seat: number | ' ';
  passenger: PassengerKind;
  class_type: number | ' ';
}

export class FlightPassenger {
  readonly passport = signal('');
  readonly name_pass = signal('');
  readonly seat_go = signal<SeatLine | null>(null);
  readonly seat_return = signal<SeatLine | null>(null);

  constructor(
    readonly kind: PassengerKind,
    /** Shown until the passenger has a name, for example "Adult 2". */
    readonly label: string,
  ) {}

  isBlank(): boolean {
    return !this.passport() && !this.name_pass() && !this.seat_go() && !this.seat_return();
  }

  isComplete(ways: readonly SeatOfWay[]): boolean {
    return !!this.passport() && !!this.name_pass() && ways.every((way) => this[way]());
  }

  seatEntry(way: SeatOfWay): FlightSeatEntry {
    const { seat_id, transport_class_id } = this[way]() ?? {};
    return {
      seat: seat_id ? seat_id[0] : ' ',
      passenger: this.kind,
      class_type: transport_class_id ? transport_class_id[0] : ' ',
    };
  }
}

/** The seats that are neither sold nor taken by another passenger. */
export function freeSeats(
  lines: readonly SeatLine[],
  way: SeatOfWay,
  passenger: FlightPassenger,
  passengers: readonly FlightPassenger[],
): SeatLine[] {
  const taken = new Set(passengers.filter((one) => one !== passenger).map((one) => one[way]()?.id));
  return lines.filter(({ id, sold }) => sold !== true && !taken.has(id));
}
