import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Domain } from '../core/server/records';
import { ToolbarChoice, ToolbarOption } from './toolbar-choice';

export interface ListOrderOption extends ToolbarOption {
  /** An order clause such as "create_date DESC". */
  orderby: string;
}

export interface ListFilterOption<Condition = Domain> extends ToolbarOption {
  domain: Condition;
}

export interface ListGroupOption extends ToolbarOption {
  /** The field to group by; "-" for no groups. */
  parameter: string;
  /** What a group tells, its count first. */
  fields: readonly string[];
}

/**
 * How much of a list is on show, and how it is grouped, filtered and ordered; each only where the page offers it. Further
 * controls stand before the order.
 */
@Component({
  selector: 'list-toolbar',
  imports: [ToolbarChoice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (datasTotal() && pagerTotal()) {
      <p>
        1 - {{ datasTotal() }} / <strong>{{ pagerTotal() }}</strong>
      </p>
    }
    @if (groupbyList().length) {
      @let isGrouped = (groupbyValue()?.parameter ?? '-') !== '-';
      <app-toolbar-choice
        caption="COMUN_GROUPSBY"
        [icon]="isGrouped ? 'file-tray-full-outline' : 'file-tray-outline'"
        [options]="groupbyList()"
        [value]="groupbyValue()"
        (chosen)="ChangeListGroup.emit($event)"
      />
    }
    @if (filterbyList().length) {
      <app-toolbar-choice
        caption="COMUN_FILTERBY"
        icon="funnel-outline"
        [options]="filterbyList()"
        [value]="filterbyValue()"
        (chosen)="ChangeListFilter.emit($event)"
      />
    }
    <ng-content />
    @if (orderbyList().length) {
      <app-toolbar-choice
        caption="COMUN_ORDER"
        icon="swap-vertical-outline"
        [options]="orderbyList()"
        [value]="orderbyValue()"
        (chosen)="ChangeListOrder.emit($event)"
      />
    }
  `,
  styles: `
    /* The choices share a row, whatever the language; the count has a line of its own. */
    :host {
      display: grid;
      grid-template-rows: auto minmax(12px, auto);
      grid-auto-columns: minmax(0, 1fr);
      gap: 0 8px;
      padding: 4px 16px 0;
    }

    p {
      grid-area: 2 / 1;
      margin: 0;
      white-space: nowrap;
      color: var(--app-muted);
      font-size: 0.8125rem;
      font-variant-numeric: tabular-nums;
      line-height: 1.75rem;
    }
  `,
})
export class ListToolbarComponent<Condition = Domain> {
  readonly groupbyList = input<readonly ListGroupOption[]>([]);
  readonly groupbyValue = input<ListGroupOption>();
  readonly ChangeListGroup = output<ListGroupOption>();

  readonly filterbyList = input<readonly ListFilterOption<Condition>[]>([]);
  readonly filterbyValue = input<ListFilterOption<Condition>>();
  readonly ChangeListFilter = output<ListFilterOption<Condition>>();

  readonly orderbyList = input<readonly ListOrderOption[]>([]);
  readonly orderbyValue = input<ListOrderOption>();
  readonly ChangeListOrder = output<ListOrderOption>();

  /** How many records the page shows, of how many that match. */
  readonly datasTotal = input(0);
  readonly pagerTotal = input(0);
}
