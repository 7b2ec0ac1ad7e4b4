import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { OdooService } from '../../core/server/odoo-service';
import { Journey } from './flight-list-filter';
import { FlightSeatEntry } from './flight-passenger';

export interface FlightPriceRequest {
  flight_id: number;
  trip_type: Journey;
  go_seats?: FlightSeatEntry[];
  return_seats?: FlightSeatEntry[];
}

export interface FlightPriceReply {
  msg: string;
  /** In US dollars; undefined while it loads, and if that failed. */
  price?: number;
}

const unknown: FlightPriceReply = { msg: '' };

/** The price of the chosen flights. It is cleared as soon as a new price is requested. */
export class FlightPrice {
  private readonly odoo = inject(OdooService);
  private readonly translate = inject(TranslateService);
  private readonly requests = new LatestLoad();

  readonly buyFlightMsg = signal(unknown);

  constructor(
    /** Translation key of the text next to the price, used when the server sends an empty message. */
    private readonly caption: string,
  ) {}

  forget(): void {
    this.requests.drop();
    this.buyFlightMsg.set(unknown);
  }

  async ask(request: FlightPriceRequest): Promise<void> {
    this.forget();
    const reply = await this.requests
      .run(() => this.odoo.sendRequest<Partial<FlightPriceReply>>('/view/price/flight', request))
      .catch(() => null);
    if (reply === overtaken || typeof reply?.price !== 'number') return;
    const { price, msg } = reply;
    this.buyFlightMsg.set({ price, msg: msg === undefined ? '' : msg || this.translate.instant(this.caption) });
  }
}
