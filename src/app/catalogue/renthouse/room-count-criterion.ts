/*
 * Lets the user choose a number of rooms from a fixed list and sends it with the search.
 */
import { roomChoices } from '../../shared/fields/room-rows';
import { ChoiceCriterion } from '../filter/choice-criterion';
import { FieldPart } from '../filter/filter-criterion';
import { AppListQuery } from '../services/catalogue-query';

/** How many rooms the house must have; 1 at first. */
export class RoomCountCriterion extends ChoiceCriterion<{ id: number; name: string }> {
  readonly caption = 'PELARIN_RENTHOUSE_ROOMS';
  readonly icon = 'bed-outline';
  override readonly isCompact = true;
  /**
   * The shared choices come as pairs of number and label, while a choice criterion needs objects
   * with id and name.
   */
  private readonly counts = roomChoices(this.translate).map(([id, name]) => ({ id, name }));
  readonly entries = () => this.counts;

  constructor() {
    super();
    // The first value can be set only here: the field counts is filled after super() has returned.
    this.clear();
  }

  override parts(): readonly FieldPart[] {
    const figure = this.chosen()[0]?.id ?? this.translate.instant(this.emptyLabel);
    return [{ icon: this.icon, label: this.caption, figure }];
  }

  override query(): AppListQuery {
    return { rooms_number: this.chosen()[0]?.id };
  }

  /**
   * Goes back to the first choice instead of to no choice.
   */
  override clear(): void {
    this.value.set(this.counts[0]);
  }
}
