import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { FlightPassenger, PassengerKind } from './flight-passenger';

/** The passengers of one kind. */
export class PassengerGroup {
  private readonly translate = inject(TranslateService);
  readonly least: number;
  readonly most = 20;
  readonly list = signal<readonly FlightPassenger[]>([]);

  constructor(
    private readonly kind: PassengerKind,
    /** The keys of what one of them is called, of what they are called together, and of their age. */
    private readonly name: string,
    readonly label: string,
    readonly age?: string,
  ) {
    this.least = kind === 'adult' ? 1 : 0;
    this.setCount(this.least);
  }

  /** The last ones come and go. */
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
