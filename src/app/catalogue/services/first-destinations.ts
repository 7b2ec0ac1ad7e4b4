import { inject, Injectable } from '@angular/core';
import { FieldList } from '../../core/server/records';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { AppListQuery, AppPagedResult } from './catalogue-query';
import { OfferPlaceRecord } from './catalogue-records';
import { DestinyDataService } from './destiny-data-service';
import { DestinyListFields } from './field-tables';

/**
 * What the home page begins with. A guest's is asked for while the app still starts, so that nobody waits for it; who
 * is signed in has to be known to the server first.
 */
@Injectable({ providedIn: 'root' })
export class FirstDestinations {
  private readonly srvDestiny = inject(DestinyDataService);
  private readonly localConfig = inject(LocalConfigService);
  private ahead?: Promise<AppPagedResult<OfferPlaceRecord>>;

  askAhead(): void {
    if (this.localConfig.isLogin()) return;
    this.ahead = this.srvDestiny.geListFavtDestinys(firstPage(DestinyListFields));
    // The page tells of a failure, if it comes to that.
    this.ahead.catch(() => undefined);
  }

  /** What was asked for ahead counts once. */
  readonly list = (query: AppListQuery): Promise<AppPagedResult<OfferPlaceRecord>> => {
    const { ahead } = this;
    this.ahead = undefined;
    return (!this.localConfig.isLogin() && ahead) || this.srvDestiny.geListFavtDestinys(query);
  };
}

/** Asks for what the home page shows of a kind. */
export const firstPage = (items: FieldList): AppListQuery => ({ page: 1, step: 5, fields: { items, pager: [] } });
