import { Directive, output, OutputRef } from '@angular/core';
import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';
import { FilterCriterion } from './filter-criterion';
import { GroupByOption, GroupCriterion } from './group-criterion';
import { NameCriterion } from './name-criterion';
import { OrderByOption, OrderCriterion } from './order-criterion';
import { QuickFilter } from './quick-filter';

/** What the user looks for. */
export interface ListFilterValue {
  /** A part of the name; empty for all. */
  search: string;
  /** To be called for each list anew: who has picked no day looks for the current one. */
  asked: () => AskedOfKind;
}

/** What only this kind of list is asked for. */
export interface AskedOfKind {
  /** By keys of its own. */
  query: AppListQuery;
  /** By conditions on the records. */
  domain: Domain;
}

/** What a list page hears from its filter: each change by all three outputs, in this order. */
export interface ListFilter {
  readonly ChangeListGroup: OutputRef<GroupByOption>;
  readonly ChangeListOrder: OutputRef<readonly OrderByOption[]>;
  readonly ChangeListFilter: OutputRef<ListFilterValue>;
}

/** The filter of a list whose records can be grouped, ordered and looked for by name. */
@Directive()
export abstract class ListQuickFilter extends QuickFilter implements ListFilter {
  readonly ChangeListGroup = output<GroupByOption>();
  readonly ChangeListOrder = output<readonly OrderByOption[]>();
  readonly ChangeListFilter = output<ListFilterValue>();

  readonly searchText = new NameCriterion();
  readonly groupby = new GroupCriterion();
  readonly orderby = new OrderCriterion();

  protected override ofAllKinds(): readonly FilterCriterion[] {
    return [this.searchText, this.groupby, this.orderby];
  }

  onSearch(text: string): void {
    // The box also reports a text that is gone again.
    if (text === this.searchText.text()) return;
    this.searchText.text.set(text);
    this.onChangeFilters();
  }

  onChangeFilters(): void {
    this.ChangeListGroup.emit(this.groupby.chosen()[0]);
    this.ChangeListOrder.emit(this.orderby.chosen());
    // Phones add a blank behind a word.
    this.ChangeListFilter.emit({ search: this.searchText.text().trim(), asked: () => this.asked() });
  }
}
