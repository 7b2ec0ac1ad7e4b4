/*
 * Shows a field with the current seat for each passenger and lets all of them share one hidden
 * selection list. Pressing a field marks its passenger as the one choosing, and the heading,
 * entries and value of the list derive from that mark. The choice is written straight into that
 * passenger's signal for the given direction, and then the parent is notified. The parent
 * therefore shares the passenger objects with this component and gets no copy of the seat in the
 * event.
 */
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChoiceField } from '../../shared/fields/choice-field';
import { SearchSelect } from '../../shared/fields/search-select';
import { SeatLine } from '../services/flight-data-service';
import { FlightPassenger, freeSeats, SeatOfWay } from './flight-passenger';

/**
 * A missing seat or class becomes "--": a seat_id of [7, '12A'] without a class gives "12A - --".
 */
const nameOf = ({ seat_id, transport_class_id }: SeatLine): string =>
  [seat_id, transport_class_id].map((pair) => (pair ? pair[1] : '--')).join(' - ');

/** Lets each passenger choose a seat on one flight. */
@Component({
  selector: 'app-flight-seats',
  imports: [ChoiceField, SearchSelect, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (passenger of passengers(); track passenger) {
      <div class="passenger" role="group" [attr.aria-label]="passenger.label">
        @let seat = passenger[way()]();
        <h3>{{ 'PELARIN_TRAVELER' | translate }}: {{ passenger.label }}</h3>
        <small>{{ passenger.name_pass() }}</small>
        <app-choice-field
          icon="chair-custom"
          [label]="'PELARIN_FLIGHT_SEAT' | translate"
          [text]="seat ? nameOf(seat) : ''"
          (pressed)="open(passenger)"
        />
        @if (!seat) {
          <small>{{ 'PELARIN_FLIGHT_COMPLETE_FIELD' | translate }}</small>
        }
      </div>
    }

    <app-search-select
      hidden
      canClear
      [label]="(title() | translate) + ': ' + nameOfChoosing()"
      [entries]="entries()"
      [value]="choosing()[way()]()"
      (valueChange)="choose($event)"
    />
  `,
  styles: `
    .passenger + .passenger {
      margin-top: 20px;
    }

    h3 {
      display: inline;
      margin-inline-end: 8px;
      font-size: 0.9375rem;
      font-weight: 650;
    }

    small {
      color: var(--app-muted);
      overflow-wrap: anywhere;
    }

    /* Aligns the text of the field with the texts around it. */
    app-choice-field {
      display: block;
      margin-inline: -16px;
    }
  `,
})
export class FlightSeats {
  private readonly changes = inject(ChangeDetectorRef);
  /**
   * The list stands outside the loop and has no condition, so it exists once the view is rendered;
   * reading this query earlier throws.
   */
  private readonly select = viewChild.required<SearchSelect<object, unknown>>(SearchSelect);

  /** Translation key for the seats of this flight. */
  readonly title = input.required<string>();
  readonly way = input.required<SeatOfWay>();
  readonly lines = input.required<readonly SeatLine[]>();
  readonly passengers = input.required<readonly FlightPassenger[]>();
  readonly changed = output<void>();

  /**
   * Falls back to the first passenger whenever the parent passes a new array. The array must not
   * be empty, as the template reads this passenger's seat even before a field is pressed.
   */
  protected readonly nameOf = nameOf;
  /** The passenger whose seat is being chosen. */
  protected readonly choosing = linkedSignal(() => this.passengers()[0]);
  protected readonly nameOfChoosing = computed(() => {
    const { label, name_pass } = this.choosing();
    return [label, name_pass()].filter(Boolean).join(', ');
  });
  /**
   * Seats held by the other passengers drop out, while the one this passenger already has stays
   * selectable. A change to anyone's seat in this direction recalculates the list.
   */
  protected readonly entries = computed(() =>
    freeSeats(this.lines(), this.way(), this.choosing(), this.passengers()).map((line) => {
      return { ...line, name: nameOf(line) };
    }),
  );

  protected open(passenger: FlightPassenger): void {
    this.choosing.set(passenger);
    // Updates the list of seats before the dialog opens.
    this.changes.detectChanges();
    this.select().open();
  }

  protected choose(seat: SeatLine | null): void {
    // Null clears the seat, which makes it available to the other passengers again. The seat is
    // set before the event, so that a listener already reads the new state.
    this.choosing()[this.way()].set(seat);
    this.changed.emit();
  }
}
