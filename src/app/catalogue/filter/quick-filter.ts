import { computed, Directive, signal } from '@angular/core';
import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';
import { FilterCriterion } from './filter-criterion';

/** Holds what the user looks for: each member names the criteria of its own kind, `QuickFilterPanel` draws them. */
@Directive()
export abstract class QuickFilter {
  /** Those always in sight. */
  abstract readonly main: readonly FilterCriterion[];
  /** Those in the box below them. While it is closed, chips tell what is chosen there. */
  abstract readonly advanced: readonly FilterCriterion[];

  /** Those of the main ones that have a field just now; the others count all the same. */
  inSight(): readonly FilterCriterion[] {
    return this.main;
  }

  /** A single wide field has a row of its own too. */
  readonly stacked: boolean = false;

  readonly showAdvanced = signal(false);

  /** The criteria that have a chip. */
  readonly chips_value = computed(() =>
    [...this.inChipOrder(), ...this.ofAllKinds()].filter((criterion) => criterion.names().length),
  );

  protected inChipOrder(): readonly FilterCriterion[] {
    return this.advanced;
  }

  /** The criteria that do not depend on the kind. */
  protected ofAllKinds(): readonly FilterCriterion[] {
    return [];
  }

  switchAdvanced(): void {
    this.showAdvanced.update((isShown) => !isShown);
  }

  deleteChip(criterion: FilterCriterion): void {
    criterion.clear();
    this.onChangeFilters();
  }

  onClickClean(): void {
    for (const criterion of [...this.main, ...this.advanced, ...this.ofAllKinds()]) criterion.clear();
    this.onChangeFilters();
  }

  /** Tells the page what is looked for now. */
  abstract onChangeFilters(): void;

  /** What the server is asked for by the criteria of the kind. */
  protected asked(): { query: AppListQuery; domain: Domain } {
    const criteria = [...this.main, ...this.advanced];
    return {
      query: Object.assign({}, ...criteria.map((criterion) => criterion.query())),
      domain: criteria.flatMap((criterion) => criterion.domain()),
    };
  }
}
