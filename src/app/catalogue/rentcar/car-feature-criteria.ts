import { signal } from '@angular/core';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { ChoiceCriterion } from '../filter/choice-criterion';
import { FieldPart, FilterCriterion } from '../filter/filter-criterion';
import { AppListQuery } from '../services/catalogue-query';

export class GearboxCriterion extends ChoiceCriterion<{ id: string; name: string }> {
  readonly caption = 'RENTALCAR_GEARBOX';
  readonly icon = 'sitemap-custom';
  override readonly canClear = false;
  override readonly searchable = false;
  private readonly gearboxes = [
    { id: '---', name: '---' },
    this.named({ id: 'manual' }, 'RENTALCAR_GEARBOX_MANUAL'),
    this.named({ id: 'automatic' }, 'RENTALCAR_GEARBOX_AUTOMATIC'),
  ];
  readonly entries = () => this.gearboxes;

  constructor() {
    super();
    this.value.set(this.gearboxes[0]);
  }

  override query(): AppListQuery {
    return { gearbox: this.chosen()[0].id };
  }

  override clear(): void {
    // The "Clean" button doesn't reset the requirements for the car.
  }
}

/** Whether the car must have air conditioning. Each tap switches it. It has no chip, and "Clean" doesn't reset it. */
export class AirCriterion extends FilterCriterion {
  readonly caption = 'RENTALCAR_CONDITIONED_AIR';
  private readonly yesOrNo = new TrueFalsePipe();
  private readonly isWanted = signal(false);

  override parts(): readonly FieldPart[] {
    const isWanted = this.isWanted();
    const icon = isWanted ? 'checkbox-outline' : 'square-outline';
    return [{ icon, label: this.caption, lines: [this.yesOrNo.transform(isWanted)] }];
  }

  override async choose(): Promise<boolean> {
    this.isWanted.update((isWanted) => !isWanted);
    return true;
  }

  override query(): AppListQuery {
    return this.isWanted() ? { with_conditioned_air: 'on' } : {};
  }

  override clear(): void {
    // The "Clean" button doesn't reset the requirements for the car.
  }
}
