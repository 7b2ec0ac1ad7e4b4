import { inject, Injectable } from '@angular/core';
import { FieldList } from '../../core/server/records';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { AppListQuery, AppPagedResult } from './catalogue-query';
import { OfferPlaceRecord } from './catalogue-records';
import { DestinyDataService } from './destiny-data-service';
import { DestinyListFields } from './field-tables';

/**
 * The destinations at the top of the home page. For guests they are requested while the app starts, so that they appear
 * sooner. Users have to be signed in on the server first.
 */
@Injectable({ providedIn: 'root' })
export class FirstDestinations {
  private readonly destinations = inject(DestinyDataService);
  private readonly localConfig = inject(LocalConfigService);
  private prefetched?: Promise<AppPagedResult<OfferPlaceRecord>>;

  prefetch(): void {
    if (this.localConfig.isLogin()) return;
    this.prefetched = this.destinations.geListFavtDestinys(firstPage(DestinyListFields));
    // The home page handles a failure when it uses the result.
    this.prefetched.catch(() => undefined);
  }

  /** Returns the prefetched result once, and sends a request after that. */
  readonly list = (query: AppListQuery): Promise<AppPagedResult<OfferPlaceRecord>> => {
    const { prefetched } = this;
    this.prefetched = undefined;
    return (!this.localConfig.isLogin() && prefetched) || this.destinations.geListFavtDestinys(query);
  };
}

/** The query for the records of one kind on the home page. */
export const firstPage = (items: FieldList): AppListQuery => ({ page: 1, step: 5, fields: { items, pager: [] } });
