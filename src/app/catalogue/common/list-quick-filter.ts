import { computed, Directive, output, signal } from '@angular/core';
import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';
import { FilterCriterion } from './filter-criterion';
import { GroupCriterion } from './group-criterion';
import { NameCriterion } from './name-criterion';
import { OrderCriterion } from './order-criterion';

/** A way to group a list. */
export interface GroupByOption {
  /** 1 stands for no grouping. */
  value: number;
  name: string;
  /** The field by whose value the records are grouped. */
  parameter: string;
}

/** A way to order a list. */
export interface OrderByOption {
  value: number;
  name: string;
  /** As the server sorts by it. */
  orderby: string;
}

/** What the user looks for, ready to be asked for. */
export interface ListFilterValue {
  /** A part of the name; empty for all. */
  search: string;
  /** The keys that only this kind of list knows. */
  query: AppListQuery;
  /** Conditions on the records. */
  domain: Domain;
}

/**
 * Holds what the user looks for in a list: each member names the criteria of its own kind, `QuickFilterPanel` draws
 * them. The page hears of each change by all three outputs, in this order.
 */
@Directive()
export abstract class ListQuickFilter {
  readonly ChangeListGroup = output<GroupByOption>();
  readonly ChangeListOrder = output<readonly OrderByOption[]>();
  readonly ChangeListFilter = output<ListFilterValue>();

  /** Those in the first row, always in sight. */
  abstract readonly main: readonly FilterCriterion[];
  /** Those in the box below it. While it is closed, chips tell what is chosen there. */
  abstract readonly advanced: readonly FilterCriterion[];
  readonly searchText = new NameCriterion();
  readonly groupby = new GroupCriterion();
  readonly orderby = new OrderCriterion();

  readonly showAdvanced = signal(false);

  /** The criteria that have a chip. */
  readonly chips_value = computed(() => {
    const criteria = [...this.inChipOrder(), this.searchText, this.groupby, this.orderby];
    return criteria.filter((criterion) => criterion.names().length);
  });

  protected inChipOrder(): readonly FilterCriterion[] {
    return this.advanced;
  }

  switchAdvanced(): void {
    this.showAdvanced.update((isShown) => !isShown);
  }

  onSearch(text: string): void {
    // The box also reports a text that is gone again.
    if (text === this.searchText.text()) return;
    this.searchText.text.set(text);
    this.onChangeFilters();
  }

  deleteChip(criterion: FilterCriterion): void {
    criterion.clear();
    this.onChangeFilters();
  }

  onClickClean(): void {
    for (const criterion of [...this.main, ...this.advanced, this.searchText, this.groupby, this.orderby]) {
      criterion.clear();
    }
    this.onChangeFilters();
  }

  onChangeFilters(): void {
    const queries = [...this.main, ...this.advanced].map((criterion) => criterion.query());
    this.ChangeListGroup.emit(this.groupby.chosen()[0]);
    this.ChangeListOrder.emit(this.orderby.chosen());
    this.ChangeListFilter.emit({
      // Phones add a blank behind a word.
      search: this.searchText.text().trim(),
      query: Object.assign({}, ...queries),
      domain: [],
    });
  }
}
