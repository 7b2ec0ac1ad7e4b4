import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { FlightPassenger, PassengerKind } from './flight-passenger';

/** The adults, children or babies on a flight. */
export class PassengerGroup {
  private readonly translate = inject(TranslateService);
  readonly min: number;
  readonly max = 20;
  readonly list = signal<readonly FlightPassenger[]>([]);
  /** Also those that the user has removed. */
  private readonly known: FlightPassenger[] = [];

  constructor(
    private readonly kind: PassengerKind,
    /** Translation keys for one passenger, for the group and for its age range. */
    private readonly name: string,
    readonly label: string,
    readonly age?: string,
  ) {
    this.min = kind === 'adult' ? 1 : 0;
    this.setCount(this.min);
  }

  /** Adds or removes passengers at the end of the list. Who was removed returns with name and passport, without seats. */
  setCount(count: number): void {
    const name = this.translate.instant(this.name);
    for (const { seat_go, seat_return } of this.known.slice(count)) {
      seat_go.set(null);
      seat_return.set(null);
    }
    while (this.known.length < count) {
      this.known.push(new FlightPassenger(this.kind, `${name} ${this.known.length + 1}`));
    }
    this.list.set(this.known.slice(0, count));
  }
}
