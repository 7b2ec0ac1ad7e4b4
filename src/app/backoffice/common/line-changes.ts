import { signal } from '@angular/core';
import { ArrayUtils } from '../../core/lists/array-utils';
import { X2manyCommand } from '../../core/server/records';
import { isList, toIds, Values } from '../../form/form-values';

/** A line of an order, with the server's field names. New lines have negative ids, which are never sent. */
export interface OrderLine extends Values {
  id: number;
  name: string;
  /** The line is new and not saved yet. */
  add?: boolean;
}

/** The unsaved changes of an order's lines. */
export class LineChanges<Line extends OrderLine = OrderLine> {
  /** In the order in which they were made. `line` is undefined for a deleted line. */
  private readonly changes = signal<readonly { id: number; line?: Line }[]>([]);
  private idTempo = -15;

  /** Returns an id for a new line. */
  getNewId(): number {
    return this.idTempo--;
  }

  save(line: Line): void {
    this.changes.update((changes) => [...ArrayUtils.removeItem(changes, line.id, 'id'), { id: line.id, line }]);
  }

  delete(id: number): void {
    this.changes.update((changes) => (id > 0 ? [...changes, { id }] : ArrayUtils.removeItem(changes, id, 'id')));
  }

  /** The lines of the order after saving. Changed lines come last. */
  applyTo(stored: readonly Line[]): Line[] {
    const latest = new Map(this.changes().map(({ id, line }) => [id, line]));
    const changed = [...latest.values()].filter((line) => !!line);
    return [...stored.filter(({ id }) => !latest.has(id)), ...changed];
  }

  /** The value for the order's field "order_line"; empty while nothing has changed. */
  getCommands(toValues: (line: Line) => Values = toLineValues): X2manyCommand[] {
    return this.changes().map(({ id, line }) => {
      if (!line) return [2, id, false];
      const values = toValues(line);
      delete values['add'];
      if (id > 0) return [1, id, values];
      delete values['id'];
      return [0, false, values];
    });
  }
}

/** A line in the server's format: other records as ids without names, and the taxes as a command. */
export function toLineValues(line: OrderLine): Values {
  const entries = Object.entries(line).map(([name, value]) => {
    if (name === 'tax_id' || name === 'taxes_id') return [name, [[6, false, toIds(value || [])]]];
    return [name, isList(value) ? value : toIds(value)];
  });
  return Object.fromEntries(entries);
}
