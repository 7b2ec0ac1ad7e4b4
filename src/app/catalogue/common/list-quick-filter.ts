import { Directive, output } from '@angular/core';
import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';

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

/** Holds what the user looks for in a list. The page hears of each change by all three outputs, in this order. */
@Directive()
export abstract class ListQuickFilter {
  readonly ChangeListGroup = output<GroupByOption>();
  readonly ChangeListOrder = output<readonly OrderByOption[]>();
  readonly ChangeListFilter = output<ListFilterValue>();
}
