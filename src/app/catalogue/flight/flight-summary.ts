/*
 * Presents one flight record as read-only text with the logo of its airline. The record comes from
 * the parent; the template reads the date, duration and names directly from it, and only the
 * address of the logo is computed with the help of the data service. The route is taken from the
 * first entry of product_tmpl_id. If that entry or one of its airports is missing, optional
 * chaining keeps the template from failing, and the list still has its two items.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';
import { ShortNumberPipe } from '../../shared/texts/short-number-pipe';
import { FlightDataService, FlightRecord } from '../services/flight-data-service';

/** A chosen flight: airline, day, duration and route. */
@Component({
  selector: 'app-flight-summary',
  imports: [DateMultiFormatPipe, FallbackPicture, NoFalsePipe, ShortNumberPipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let route = flight().product_tmpl_id[0];
    @let airline = flight().airline_id;
    <p class="airline">
      <img alt="" fallbackPicture="imagenerrorpelarin.png" [src]="logo()" />
      <strong>{{ airline && airline[1] | noFalse }}</strong>
    </p>
    <p>{{ flight().date_planned | dateMultiFormat: 'dddd, DD MMMM YYYY' : true }}</p>
    <p>
      {{ 'PELARIN_FLIGHT_TRAVEL_TIME' | translate }}: {{ flight().travel_duration | shortNumber }}
      {{ 'PELARIN_PRODUCT_LABEL_HOUR' | translate }}
    </p>
    <ol>
      <li>{{ route?.airport_origin_id?.[0]?.name | noFalse }}</li>
      <li>{{ route?.airport_destination_id?.[0]?.name | noFalse }}</li>
    </ol>
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }

    p {
      margin: 0 0 4px;
    }

    .airline {
      display: flex;
      align-items: center;
      gap: 12px;
      margin-bottom: 8px;
    }

    img {
      width: auto;
      max-width: 96px;
      height: 30px;
      border-radius: 6px;
    }

    ol {
      display: grid;
      gap: 16px;
      margin: 12px 0 0;
      padding: 0;
      font-weight: 650;
      list-style: none;
    }

    li {
      position: relative;
      padding-inline-start: 24px;
    }

    li::before {
      position: absolute;
      inset-block-start: 0.3em;
      inset-inline-start: 2px;
      width: 0.75em;
      height: 0.75em;
      border: 2px solid var(--ion-color-primary);
      border-radius: 50%;
      content: '';
    }

    /* The line between origin and destination. */
    li:first-child::after {
      position: absolute;
      inset-block: 1.5em -16px;
      inset-inline-start: calc(0.375em + 3px);
      border-inline-start: 2px dotted var(--ion-color-primary);
      content: '';
    }
  `,
})
export class FlightSummary {
  private readonly flights = inject(FlightDataService);

  /**
   * Must be bound by the parent, as Angular throws when a required input is read without a value.
   */
  readonly flight = input.required<FlightRecord>();

  /**
   * Recalculated only when the flight changes, not each time the template is checked.
   */
  protected readonly logo = computed(() => {
    const { airline_id } = this.flight();
    // The airline is a pair of id and name, or a falsy value if there is none. With [7, 'Example
    // Air'] the service is asked for the image of id 7, and the template shows the name beside it.
    // Without an airline the service isn't called.
    return airline_id ? this.flights.getImg(airline_id[0], 0, 30) : '';
  });
}
