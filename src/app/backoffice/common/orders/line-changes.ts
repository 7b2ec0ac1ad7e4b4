import { signal } from '@angular/core';
import { ArrayUtils } from '../../../core/lists/array-utils';
import { OdooUtils } from '../../../core/server/odoo-utils';
import { X2manyCommand } from '../../../core/server/records';
import { isList, toIds, Values } from '../../../form/form-values';

/** A line of an order, with the server's field names. New lines have negative ids, which are never sent. */
export interface OrderLine extends Values {
  id: number;
  name: string;
  /** The line is new and not saved yet. */
  add?: boolean;
  /** The price is the server's proposal for product and quantity, neither stored nor typed. */
  hasProposedPrice?: boolean;
  /** The end of a stay that the user has chosen last. The server may have moved it. */
  chosenEnd?: unknown;
}

/** Values that are never sent. */
const ownValues = ['add', 'hasProposedPrice', 'chosenEnd'];

interface LineChange<Line> {
  readonly id: number;
  /** Undefined for a deleted line. */
  readonly line?: Line;
  /** The names of all values that were changed, even if they were changed back since. */
  readonly changed?: readonly string[];
}

/** The values that depend on the product of a line. */
const productValues = ['name', 'price_unit', 'tax_id', 'taxes_id'];

/** The unsaved changes of an order's lines. */
export class LineChanges<Line extends OrderLine = OrderLine> {
  /** In the order in which they were made. */
  private readonly changes = signal<readonly LineChange<Line>[]>([]);
  private idTempo = -15;

  /** Returns an id for a new line. */
  getNewId(): number {
    return this.idTempo--;
  }

  /** `opened` is the line as it was before this change. */
  save(line: Line, opened: Line): void {
    const { id } = line;
    const earlier = this.changes().find((change) => change.id === id)?.changed ?? [];
    const changed = [...earlier, ...getChangedNames(opened, line)];
    if (changed.length) {
      this.changes.update((changes) => [...ArrayUtils.removeItem(changes, id, 'id'), { id, line, changed }]);
    }
  }

  delete(id: number): void {
    this.changes.update((changes) => (id > 0 ? [...changes, { id }] : ArrayUtils.removeItem(changes, id, 'id')));
  }

  /** Shows the deleted lines again. Returns whether there were any. */
  restoreDeleted(): boolean {
    const changes = this.changes();
    const kept = changes.filter(({ line }) => line);
    if (kept.length < changes.length) this.changes.set(kept);
    return kept.length < changes.length;
  }

  /** Drops the changes of stored lines that are not in `ids`. Returns these lines, without those that were deleted. */
  keepOnly(ids: readonly number[]): Line[] {
    const changes = this.changes();
    const dropped = changes.filter(({ id }) => id > 0 && !ids.includes(id));
    if (dropped.length) this.changes.set(changes.filter((change) => !dropped.includes(change)));
    const latest = new Map(dropped.map(({ id, line }) => [id, line]));
    return [...latest.values()].filter((line) => !!line);
  }

  /** The lines of the order after saving. Changed lines come last. */
  applyTo(stored: readonly Line[]): Line[] {
    const latest = new Map(this.changes().map(({ id, line }) => [id, line]));
    const changed = [...latest.values()].filter((line) => !!line);
    return [...stored.filter(({ id }) => !latest.has(id)), ...changed];
  }

  /**
   * The value for the order's field "order_line"; empty while nothing has changed. Of a stored line, it only contains
   * changed values, because a colleague may have changed others. A value that was changed back is one of them: the
   * server may have stored the first change, although its response was lost.
   */
  getCommands(): X2manyCommand[] {
    return this.changes().map(({ id, line, changed = [] }) => {
      if (!line) return [2, id, false];
      const values = toLineValues(line);
      if (id > 0) return [1, id, Object.fromEntries(['id', ...changed].map((name) => [name, values[name]]))];
      delete values['id'];
      return [0, false, values];
    });
  }
}

function getChangedNames(opened: OrderLine, line: OrderLine): string[] {
  const before = toLineValues(opened);
  const after = toLineValues(line);
  // A new product may have the same price as the old one, whose price a colleague may have changed.
  if (after['product_id'] !== before['product_id']) productValues.forEach((name) => delete before[name]);
  return Object.keys(OdooUtils.updatePreparateData(before, after)).filter((name) => name !== 'id');
}

/** A line in the server's format: other records as ids without names, and the taxes as a command. */
export function toLineValues(line: Values): Values {
  const entries = Object.entries(line).filter(([name]) => !ownValues.includes(name));
  return Object.fromEntries(
    entries.map(([name, value]) => {
      if (name === 'tax_id' || name === 'taxes_id') return [name, [[6, false, toIds(value || [])]]];
      return [name, isList(value) ? toLineCommands(value, name) : toIds(value)];
    }),
  );
}

/**
 * Converts the commands that `onchange` proposes for the field `name` of a line. They contain records with their names,
 * but the server accepts only ids. Existing records stay as they are, except rooms, whose persons the user can change.
 * The first command is 5, "remove all", even if records stay. The server would delete them, so 6 lists their ids instead.
 */
export function toLineCommands(list: readonly unknown[], name: string): unknown[] {
  const kept = list.filter(isList).filter(([code]) => code === 1 || code === 4);
  return list.map((command) => {
    const [code, id, values] = (isList(command) ? command : []) as X2manyCommand;
    if (code === 5 && kept.length) return [6, false, kept.map(([, keptId]) => keptId)];
    if (code === 1 && name !== 'reservation_accommodation_ids') return [4, id];
    return code === 0 || code === 1 ? [code, id, toLineValues(values as Values)] : command;
  });
}
