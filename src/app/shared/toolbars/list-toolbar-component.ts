import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Domain } from '../../core/server/records';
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
  /** The fields to read for each group, the count first. */
  fields: readonly string[];
}

/**
 * Shows how many records of a list are loaded, with buttons to group, filter and sort it. A button without options is
 * hidden. Projected controls appear before the button to sort.
 */
@Component({
  selector: 'list-toolbar',
  imports: [ToolbarChoice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (datasTotal() !== undefined) {
      <p role="status">
        @if (datasTotal() && pagerTotal()) {
          1 - {{ datasTotal() }} / <strong>{{ pagerTotal() }}</strong>
        }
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
    /* Three buttons share a row, unless the phone enlarges the text. The count has its own row. */
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(7.8ch, 1fr));
      gap: 8px;
      padding: 4px 16px 12px;
    }

    /* Keeps its height while the list loads, so that the list doesn't move. */
    p {
      grid-column: 1;
      order: 1;
      min-height: 1.75rem;
      margin: -8px 0 -12px;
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

  /** The numbers of loaded and of matching records. Without them, the toolbar has no line for the count. */
  readonly datasTotal = input<number>();
  readonly pagerTotal = input(0);
}
