import { inject } from '@angular/core';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { EntryList } from '../../shared/entry-list';
import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion } from './choice-criterion';
import { getGroupedChildrenItems, OriginGroup, OriginOption } from './origin-option';

/** Where the offers lie or start. */
export class OriginCriterion extends ChoiceCriterion<OriginOption> {
  readonly icon = 'map-outline';
  override readonly keyField = 'vid';
  override readonly textField = 'text';
  override readonly list: EntryList<OriginOption>;
  readonly entries = (): readonly OriginOption[] | undefined => this.list.entries();

  constructor(
    readonly caption: string,
    /** By which the server takes the chosen one. */
    private readonly key: string,
    /** Where the server tells of all there are. */
    path: string,
    /** With how many texts that are no places it may begin. */
    texts?: number,
  ) {
    super();
    const odoo = inject(OdooService);
    this.list = new EntryList(async () =>
      getGroupedChildrenItems(toList<OriginGroup>(await odoo.sendRequestGetNormal(path)), texts),
    );
    // The other criteria do without.
    this.list.retry();
  }

  override query(): AppListQuery {
    const [origin] = this.chosen();
    return origin ? { [this.key]: `${origin.model}:${origin.id}` } : {};
  }
}
