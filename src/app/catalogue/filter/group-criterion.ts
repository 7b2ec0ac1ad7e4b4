import { ChoiceCriterion } from './choice-criterion';

/** A way to group a list. */
export interface GroupByOption {
  /** 1 means no grouping. */
  value: number;
  name: string;
  /** The field by whose value the records are grouped. */
  parameter: string;
}

export class GroupCriterion extends ChoiceCriterion<GroupByOption> {
  readonly caption = 'COMUN_GROUPSBY';
  readonly icon = 'funnel-outline';
  override readonly keyField = 'value';
  override readonly canClear = false;
  override readonly searchable = false;
  protected override readonly emptyLabel = 'COMUN_GROUPSBY_NONE';

  private readonly groups: readonly GroupByOption[];
  readonly entries = () => this.groups;

  /** `fields` maps each field that can group the list to the translation key of its name. */
  constructor(fields: object = { zone_id: 'PROFILE_VIEW_LABEL_ZONE', destiny_id: 'PELARIN_PRODUCT_LABEL_DESTINY' }) {
    super();
    this.groups = Object.entries({ '-': 'COMUN_GROUPSBY_NONE', ...fields }).map(([parameter, name], index) =>
      this.named({ value: index + 1, parameter }, name),
    );
    this.clear();
  }

  override names(): readonly string[] {
    return this.chosen()[0].value === 1 ? [] : super.names();
  }

  override clear(): void {
    this.value.set(this.groups[0]);
  }
}
