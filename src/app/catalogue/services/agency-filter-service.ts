import { inject, Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { startTimeout } from '../../core/server/odoo-rpc-client';
import { anyOf } from '../../core/server/domains';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { encodeQuery, toPagedResult } from './catalogue-query';

/** What a list shows when no agencies of the brand are known: nothing with "always", everything with "when known". */
export type BrandRule = 'always' | 'when known';

/** The editions that show only offers of the brand's own agencies. */
const brandEditions = ['Vostrel', 'Vilm', 'Tornavi'];

/** Knows the agencies of the brand, to which `brandEditions` limit their offers. */
@Injectable({ providedIn: 'root' })
export class AgencyFilterService {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly agency_names = ['Vostrel', 'Tirelda'];
  private lookUp?: Promise<void>;

  /** Loads the agencies. The stored ones are used until the response arrives, and none after a failure. */
  async setAgency(): Promise<void> {
    if (brandEditions.includes(environment.editionName)) await this.ask();
  }

  getAgency(): number[] {
    return this.localConfig.getObject<number[]>('agency_ids') ?? [];
  }

  /** The stored agencies. Loads them first if none are stored. */
  async findAgency(): Promise<number[]> {
    if (!this.getAgency().length) await (this.lookUp ?? this.ask());
    return this.getAgency();
  }

  removeAgency(): void {
    this.localConfig.setObject('agency_ids', []);
  }

  /** Adds the edition's agency filter to the search of an offer list. */
  async keepToBrand(search: Domain | undefined, rule: BrandRule): Promise<Domain | undefined> {
    if (!brandEditions.includes(environment.editionName)) return search;
    const ids = await this.findAgency();
    if (ids.length) return [...(search ?? []), ['agency_id', 'in', ids]];
    return rule === 'always' ? [...(search ?? []), ['agency_id', '=', '0']] : search;
  }

  private ask(): Promise<void> {
    const { agency_names } = this;
    const query = {
      search: anyOf(agency_names.map((name) => ['name', 'ilike', name])),
      step: 1000,
      page: 1,
      fields: { items: ['id', 'name'], pager: [] },
    };
    this.lookUp = this.odoo
      .sendRequestNormal('/app/agencies', encodeQuery(query), { inBackground: true, timeout: startTimeout })
      .then((answer) => toPagedResult<{ id: number }>(answer, query).items.map(({ id }) => id))
      .then(
        (ids) => this.localConfig.setObject('agency_ids', ids),
        (error) => {
          // The next list tries again.
          this.lookUp = undefined;
          this.removeAgency();
          throw error;
        },
      );
    return this.lookUp;
  }
}
