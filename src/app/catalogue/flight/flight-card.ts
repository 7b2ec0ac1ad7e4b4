/*
 * Prepares one flight record for display, with its selected state coming from the parent. The card
 * has no outputs and stores nothing itself; the logo is worked out again when the record changes.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';
import { ShortNumberPipe } from '../../shared/texts/short-number-pipe';
import { FlightDataService, FlightRecord } from '../services/flight-data-service';

/**
 * `H` counts to 23 without a leading zero: five past nine is 9:05 in the morning and 21:05 in the
 * evening.
 */
export const flightTimeFormat = 'dddd, DD MMMM YYYY - H:mm';

/** A selectable flight. Its times are shown as stored, without conversion to local time. */
@Component({
  selector: 'app-flight-card',
  imports: [DateMultiFormatPipe, FallbackPicture, IonIcon, NoFalsePipe, ShortNumberPipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './flight-card.html',
  styleUrl: './flight-card.css',
})
export class FlightCard {
  private readonly flights = inject(FlightDataService);

  readonly flight = input.required<FlightRecord>();
  /**
   * The transform lets a bare `checked` attribute in a template count as true.
   */
  readonly checked = input(false, { transform: booleanAttribute });

  protected readonly format = flightTimeFormat;
  protected readonly logo = computed(() => {
    const { airline_id } = this.flight();
    // The first element of `airline_id` identifies the airline. A record without one skips the
    // call to the service.
    return airline_id ? this.flights.getImg(airline_id[0], 0, 100) : '';
  });
}
