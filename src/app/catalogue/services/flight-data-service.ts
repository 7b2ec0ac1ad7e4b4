import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PictureService } from '../../core/device/picture-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { fields } from '../../core/server/field-list';
import { OdooService } from '../../core/server/odoo-service';
import { toRecords } from '../../core/server/read-answer';
import { AgencyFilterService } from './agency-filter-service';
import { AppListQuery, AppPagedResult, encodeQuery, toPagedResult } from './catalogue-query';
import { FlightItemFields } from './field-tables';

export interface FlightRecord {
  id: number;
  display_name?: string;
}

/** Either way may be missing. */
export interface FlightSearchResult {
  go_items?: Pick<AppPagedResult<FlightRecord>, 'items' | 'pager'>;
  return_items?: Pick<AppPagedResult<FlightRecord>, 'items' | 'pager'>;
}

/** One flight, or the way out and the way back; each list has one element. */
export interface FlightReply {
  flight?: FlightRecord[];
  flight_go?: FlightRecord[];
  flight_return?: FlightRecord[];
}

/** What the flight view is opened with. */
export interface FlightViewState {
  /** 0 for a one-way trip. */
  returnId: number;
  data: FlightReply;
}

const searchKeys = fields(`
  journeyselector origin_airport destination_airport checkin checkout adults children babies airlines_names flight_class
`);

/** Searches, reads and opens flights. */
@Injectable({ providedIn: 'root' })
export class FlightDataService {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly navController = inject(NavController);
  private readonly srvPicture = inject(PictureService);
  private readonly getUtilsTool = inject(AgencyFilterService);

  async getListFlights(query: AppListQuery): Promise<FlightSearchResult> {
    const search = await this.getUtilsTool.keepToBrand(query.search, 'always');
    const form = encodeQuery({ ...query, search }, searchKeys);
    const { go_items, return_items } = await this.odoo.sendRequestNormal<Record<string, unknown>>('/app/flights', form);
    return {
      go_items: go_items ? toPagedResult(go_items, query) : undefined,
      return_items: return_items ? toPagedResult(return_items, query) : undefined,
    };
  }

  async getItemData(goId: number, returnId = 0): Promise<FlightReply> {
    const [route, parts] =
      returnId > 0
        ? [`/app/flight/${goId}/${returnId}`, ['flight_go', 'flight_return']]
        : [`/app/flight/${goId}`, ['flight']];
    const fields = { ...Object.fromEntries(parts.map((part) => [part, FlightItemFields])), pager: [] };
    const reply = await this.odoo.sendRequestNormal<Record<string, unknown>>(route, encodeQuery({ fields }));
    return Object.fromEntries(parts.map((part) => [part, toRecords(reply[part], FlightItemFields)]));
  }

  async openItemView(goId: number, returnId = 0): Promise<void> {
    const data = await this.loading.during(() => this.getItemData(goId, returnId));
    const state: FlightViewState | undefined = data && { returnId, data };
    if (state) await this.navController.navigateForward(`/app/transport/flight-view/${goId}`, { state });
  }

  /** The logo of an airline. */
  getImg(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, 'res.partner', 'image', width, height);
  }
}
