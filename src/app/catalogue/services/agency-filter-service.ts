import { inject, Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { OdooService } from '../../core/server/odoo-service';
import { LocalConfigService } from '../../core/settings/local-config-service';

const storedIds = 'agency_ids';

/** Knows the brand's own agencies: the brand's app offers only what they sell. */
@Injectable({ providedIn: 'root' })
export class AgencyFilterService {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);

  /** The other editions offer what all agencies sell. */
  private readonly isBrandEdition = ['Vostrel', 'Vilm', 'Tornavi'].includes(environment.editionName);

  /** Looks the agencies up. Those of the last time count until the answer is there, and none after a failure. */
  async setAgency(): Promise<void> {
    if (!this.isBrandEdition) return;
    let ids: number[] = [];
    try {
      const { items } = await this.odoo.sendRequestNormal<{ items: { id: number }[] }>('/app/agencies', {
        fields: JSON.stringify({ items: ['id', 'name'], pager: [] }),
        search: JSON.stringify(['|', ['name', 'ilike', 'Vostrel'], ['name', 'ilike', 'Tirelda']]),
        step: '3',
        page: '1',
      });
      ids = items.map(({ id }) => id);
    } finally {
      this.localConfig.setObject(storedIds, ids);
    }
  }

  getAgency(): number[] {
    return this.localConfig.getObject<number[]>(storedIds) ?? [];
  }
}
