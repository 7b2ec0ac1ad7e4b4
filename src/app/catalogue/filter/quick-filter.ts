import { computed, Directive, signal } from '@angular/core';
import { today } from '../../core/language/dates';
import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';
import { FilterCriterion } from './filter-criterion';

/** The filter above a list. Subclasses name the criteria of their kind, and `QuickFilterPanel` is the template. */
@Directive()
export abstract class QuickFilter {
  /** The criteria that are always visible. */
  abstract readonly main: readonly FilterCriterion[];
  /** The criteria in the box that the user can open. While the box is closed, chips show their values. */
  abstract readonly advanced: readonly FilterCriterion[];

  readonly showAdvanced = signal(false);
  /** The day of the newest search. After midnight, a chosen day may have passed. */
  readonly searchDay = signal(today());

  /** The criteria that have a chip. */
  readonly chips_value = computed(() =>
    [...this.inChipOrder(), ...this.commonCriteria()].filter((criterion) => criterion.names().length),
  );

  protected inChipOrder(): readonly FilterCriterion[] {
    return this.advanced;
  }

  /** The criteria that every kind of list has. */
  protected commonCriteria(): readonly FilterCriterion[] {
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
    for (const criterion of [...this.main, ...this.advanced, ...this.commonCriteria()]) criterion.clear();
    this.onChangeFilters();
  }

  /** Emits the current state, so that the page reloads its list. */
  abstract onChangeFilters(): void;

  /** Called when the user closes a selection list, perhaps without a change. */
  onCloseList(): void {
    this.onChangeFilters();
  }

  /** The combined conditions of the main and advanced criteria. */
  protected getConditions(): { query: AppListQuery; domain: Domain } {
    this.searchDay.set(today());
    const criteria = [...this.main, ...this.advanced];
    return {
      query: Object.assign({}, ...criteria.map((criterion) => criterion.query())),
      domain: criteria.flatMap((criterion) => criterion.domain()),
    };
  }
}
