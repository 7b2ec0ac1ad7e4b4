/*
 * Offers three fixed ways to group a list and starts with the first, which means no grouping.
 */
import { ChoiceCriterion } from './choice-criterion';
import type { GroupByOption } from './list-quick-filter';

/** How the list is grouped. */
export class GroupCriterion extends ChoiceCriterion<GroupByOption> {
  readonly caption = 'COMUN_GROUPSBY';
  readonly icon = 'funnel-outline';
  override readonly keyField = 'value';
  override readonly canClear = false;
  override readonly searchable = false;
  protected override readonly nothing = 'COMUN_GROUPSBY_NONE';

  private readonly groups: readonly GroupByOption[] = [
    this.named({ value: 1, parameter: '-' }, 'COMUN_GROUPSBY_NONE'),
    this.named({ value: 2, parameter: 'zone_id' }, 'PROFILE_VIEW_LABEL_ZONE'),
    this.named({ value: 3, parameter: 'destiny_id' }, 'PELARIN_PRODUCT_LABEL_DESTINY'),
  ];
  readonly entries = () => this.groups;

  /**
   * The choice is set here, after super(), because groups is filled only once super() has
   * returned.
   */
  constructor() {
    super();
    this.clear();
  }

  /**
   * Value 1 gives no names, so the filter draws no chip for it; values 2 and 3 give the inherited
   * names.
   */
  override names(): readonly string[] {
    return this.chosen()[0].value === 1 ? [] : super.names();
  }

  override clear(): void {
    this.value.set(this.groups[0]);
  }
}
