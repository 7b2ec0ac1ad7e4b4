import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { FlightPassenger, PassengerKind } from './flight-passenger';

/** The adults, children or babies on a flight. */
export class PassengerGroup {
  private readonly translate = inject(TranslateService);
  readonly min: number;
  readonly max = 20;
  readonly list = signal<readonly FlightPassenger[]>([]);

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

  /** Adds or removes passengers at the end of the list. */
  setCount(count: number): void {
    const name = this.translate.instant(this.name);
    this.list.update((list) =>
      Array.from(
        { length: count },
        (_, index) => list[index] ?? new FlightPassenger(this.kind, `${name} ${index + 1}`),
      ),
    );
  }
}
