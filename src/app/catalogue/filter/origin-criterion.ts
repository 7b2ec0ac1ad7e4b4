import { inject } from '@angular/core';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { EntryList } from '../../shared/loading/entry-list';
import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion } from './choice-criterion';
import { getGroupedChildrenItems, OriginGroup, OriginOption } from './origin-option';

/** The place where an offer is or starts. */
export class OriginCriterion extends ChoiceCriterion<OriginOption> {
  readonly icon = 'map-outline';
  override readonly keyField = 'vid';
  override readonly textField = 'text';
  override readonly list: EntryList<OriginOption>;
  readonly entries = (): readonly OriginOption[] | undefined => this.list.entries();

  constructor(
    readonly caption: string,
    /** The query parameter for the chosen place. */
    private readonly key: string,
    /** The route that returns all places. */
    path: string,
    /** How many search terms, which are not places, the response may start with. */
    termCount?: number,
  ) {
    super();
    const odoo = inject(OdooService);
    this.list = new EntryList(async () =>
      getGroupedChildrenItems(toList<OriginGroup>(await odoo.sendRequestGetNormal(path)), termCount),
    );
    // A failure is not reported here: the other criteria work without these entries.
    this.list.retry();
  }

  override query(): AppListQuery {
    const [origin] = this.chosen();
    return origin ? { [this.key]: `${origin.model}:${origin.id}` } : {};
  }
}
