import { computed, effect, inject } from '@angular/core';
import { LoadingService } from '../core/dialogs/loading-service';
import { OdooService } from '../core/server/odoo-service';
import { toList } from '../core/server/read-answer';
import { toIds } from './form-values';
import { WholeList } from './whole-list';

/** The states of the country in a form. They load when the country changes, not when the form opens. */
export class StateList extends WholeList {
  constructor(shownCountry: () => unknown) {
    const odoo = inject(OdooService);
    const loading = inject(LoadingService);
    const country = computed(() => toIds(shownCountry()));
    super(async () => {
      if (!country()) return [];
      const args = ['', [['country_id', '=', country()]]];
      return toList(await odoo.callPublic('res.country.state', 'name_search', args, { limit: 0 }));
    });
    effect(() => {
      country();
      this.load().catch((error) => loading.showError(error));
    });
  }

  override async open(): Promise<void> {}
}
