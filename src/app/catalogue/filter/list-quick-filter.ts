import { Directive, output, OutputRef } from '@angular/core';
import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';
import { FilterCriterion } from './filter-criterion';
import { GroupByOption, GroupCriterion } from './group-criterion';
import { NameCriterion } from './name-criterion';
import { OrderByOption, OrderCriterion } from './order-criterion';
import { QuickFilter } from './quick-filter';

/** The state of a list's filter. */
export interface ListFilterValue {
  /** Words of the name; empty for all records. */
  search: string;
  /** Call this for each new list: a day that the user has not picked is today. */
  getConditions: () => ListConditions;
}

/** What a list requests from the server, apart from the name. */
export interface ListConditions {
  /** Parameters that the route of the list must know. */
  query: AppListQuery;
  /** Conditions on any fields of the records. */
  domain: Domain;
}

/** The outputs of a filter. Each change emits all three, in this order. */
export interface ListFilter {
  readonly ChangeListGroup: OutputRef<GroupByOption>;
  readonly ChangeListOrder: OutputRef<readonly OrderByOption[]>;
  readonly ChangeListFilter: OutputRef<ListFilterValue>;
}

/** The filter of a list whose records can be grouped, ordered and searched by name. */
@Directive()
export abstract class ListQuickFilter extends QuickFilter implements ListFilter {
  readonly ChangeListGroup = output<GroupByOption>();
  readonly ChangeListOrder = output<readonly OrderByOption[]>();
  readonly ChangeListFilter = output<ListFilterValue>();

  readonly searchText = new NameCriterion();
  readonly groupby = new GroupCriterion();
  readonly orderby = new OrderCriterion();

  protected override commonCriteria(): readonly FilterCriterion[] {
    return [this.searchText, this.groupby, this.orderby];
  }

  onSearch(text: string): void {
    // The search bar emits after a pause, even if the text is the same again.
    if (text === this.searchText.text()) return;
    this.searchText.text.set(text);
    this.onChangeFilters();
  }

  onChangeFilters(): void {
    this.ChangeListGroup.emit(this.groupby.chosen()[0]);
    this.ChangeListOrder.emit(this.orderby.chosen());
    this.ChangeListFilter.emit({ search: this.searchText.text(), getConditions: () => this.getConditions() });
  }
}
