import { inject, Injectable } from '@angular/core';
import { FieldList } from '../../core/server/records';
import { AppListQuery, AppPagedResult } from './catalogue-query';
import { OfferPlaceRecord } from './catalogue-records';
import { DestinyDataService } from './destiny-data-service';
import { DestinyListFields } from './field-tables';

/** What the home page begins with: it is asked for while the app still starts, so that nobody waits for it. */
@Injectable({ providedIn: 'root' })
export class FirstDestinations {
  private readonly srvDestiny = inject(DestinyDataService);
  private ahead?: Promise<AppPagedResult<OfferPlaceRecord>>;

  askAhead(): void {
    this.ahead = this.srvDestiny.geListFavtDestinys(firstPage(DestinyListFields));
    // The page tells of a failure, if it comes to that.
    this.ahead.catch(() => undefined);
  }

  /** What was asked for ahead counts once. */
  readonly list = (query: AppListQuery): Promise<AppPagedResult<OfferPlaceRecord>> => {
    const { ahead } = this;
    this.ahead = undefined;
    return ahead ?? this.srvDestiny.geListFavtDestinys(query);
  };
}

/** Asks for what the home page shows of a kind. */
export const firstPage = (items: FieldList): AppListQuery => ({ page: 1, step: 5, fields: { items, pager: [] } });
