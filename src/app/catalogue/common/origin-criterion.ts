import { inject, signal } from '@angular/core';
import { OdooService } from '../../core/server/odoo-service';
import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion } from './choice-criterion';
import { getGroupedChildrenItems, OriginGroup, OriginOption } from './origin-option';

/** Where the offers lie or start. */
export class OriginCriterion extends ChoiceCriterion<OriginOption> {
  readonly icon = 'map-outline';
  override readonly keyField = 'vid';
  override readonly textField = 'text';
  readonly entries = signal<readonly OriginOption[] | undefined>(undefined);

  constructor(
    readonly caption: string,
    /** By which the server takes the chosen one. */
    private readonly key: string,
    /** Where the server tells of all there are. */
    path: string,
  ) {
    super();
    inject(OdooService)
      .sendRequestGetNormal<OriginGroup[]>(path)
      .then((groups) => this.entries.set(getGroupedChildrenItems(groups)))
      // The other criteria do without.
      .catch(() => undefined);
  }

  override query(): AppListQuery {
    const [origin] = this.chosen();
    return origin ? { [this.key]: `${origin.model}:${origin.id}` } : {};
  }
}
