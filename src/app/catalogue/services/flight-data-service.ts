import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { PictureService } from '../../core/device/picture-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { RecordGone } from '../../core/dialogs/user-text';
import { OdooService } from '../../core/server/odoo-service';
import { toRecords } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { AgencyFilterService } from './agency-filter-service';
import { AppListQuery, AppPagedResult, encodeQuery, toPagedResult } from './catalogue-query';
import { NamedRecord } from './catalogue-records';
import { FlightItemFields } from './field-tables';

/** Departure and arrival airport; each list has at most one element. */
export interface FlightRoute {
  id: number;
  display_name: string;
  airport_origin_id: { id: number; name: string }[];
  airport_destination_id: { id: number; name: string }[];
}

/** A flight in the results of a search. Its times are shown as stored, not in the phone's time zone. */
export interface FlightRecord {
  id: number;
  /** At most one element. */
  product_tmpl_id: FlightRoute[];
  airline_id: Many2onePair | false;
  date_planned: string | false;
  arrival_date: string | false;
  /** In hours. */
  travel_duration: number | false;
  /** Number of free seats. */
  available_qty: number | false;
  /** Ids of the stopovers. */
  travel_scale_ids: number[] | false;
}

/** A seat of one flight. */
export interface SeatLine {
  id: number;
  seat_id: Many2onePair | false;
  transport_class_id: Many2onePair | false;
  sold?: boolean;
}

/** A flight with the details for a booking. */
export interface FlightItemRecord extends FlightRecord {
  display_name: string;
  travel_included_ids: NamedRecord[];
  travel_excluded_ids: NamedRecord[];
  line_ids: SeatLine[];
}

/** Outbound and return flights; either may be missing. */
export interface FlightSearchResult {
  go_items?: Pick<AppPagedResult<FlightRecord>, 'items' | 'pager'>;
  return_items?: Pick<AppPagedResult<FlightRecord>, 'items' | 'pager'>;
}

/** `flight` for a one-way trip, otherwise `flight_go` and `flight_return`. Each list has one element. */
export interface FlightReply {
  flight?: FlightItemRecord[];
  flight_go?: FlightItemRecord[];
  flight_return?: FlightItemRecord[];
}

/** State of the flight view. */
export interface FlightViewState {
  /** 0 for a one-way trip. */
  returnId: number;
  data: FlightReply;
}

/** Searches, reads and opens flights. */
@Injectable({ providedIn: 'root' })
export class FlightDataService {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly srvPicture = inject(PictureService);
  private readonly getUtilsTool = inject(AgencyFilterService);

  async getListFlights(query: AppListQuery): Promise<FlightSearchResult> {
    const search = await this.getUtilsTool.keepToBrand(query.search, 'always');
    const form = encodeQuery({ ...query, search });
    const { go_items, return_items } = await this.odoo.sendRequestNormal<Record<string, unknown>>('/app/flights', form);
    const toFlights = (answer: unknown) =>
      answer === undefined ? undefined : toPagedResult<FlightRecord>(answer, query);
    return { go_items: toFlights(go_items), return_items: toFlights(return_items) };
  }

  async getItemData(goId: number, returnId = 0): Promise<FlightReply> {
    const [route, parts] =
      returnId > 0
        ? [`/app/flight/${goId}/${returnId}`, ['flight_go', 'flight_return']]
        : [`/app/flight/${goId}`, ['flight']];
    const fields = { ...Object.fromEntries(parts.map((part) => [part, FlightItemFields])), pager: [] };
    const reply = await this.odoo.sendRequestNormal<Record<string, unknown>>(route, encodeQuery({ fields }));
    const flights = parts.map((part) => [part, toRecords<FlightItemRecord>(reply[part], FlightItemFields)] as const);
    if (flights.some(([, { length }]) => !length)) throw new RecordGone();
    return Object.fromEntries(flights);
  }

  async openItemView(goId: number, returnId = 0): Promise<void> {
    const { url } = this.router;
    // The user must not change the selection meanwhile, so a tap doesn't close the overlay.
    const data = await this.loading.during(() => this.getItemData(goId, returnId), { backdropDismiss: false });
    if (!data || this.router.url !== url) return;
    const state: FlightViewState = { returnId, data };
    await this.navController.navigateForward(`/app/transport/flight-view/${goId}`, { state });
  }

  /** The logo of an airline. */
  getImg(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, 'res.partner', 'image', width, height);
  }
}
