import type { Table } from 'dexie';
import { localDatabase } from './local-database';

/** A record that can write and delete its own row. */
export abstract class TableRecord {
  /** Key of the row; undefined for a record that was never stored. */
  declare id?: number;

  protected abstract table(): Promise<Table>;

  async save(): Promise<unknown> {
    return (await this.table()).add(this);
  }

  async delete(): Promise<void> {
    if (this.id) await (await this.table()).delete(this.id);
  }
}

/** A table whose rows are read as instances of `type`. */
export async function tableOf<T extends TableRecord>(
  name: string,
  type: new (...values: never[]) => T,
): Promise<Table<T, number>> {
  const table = (await localDatabase()).table<T, number>(name);
  table.mapToClass(type);
  return table;
}

/** A filter for rows with all of these values. */
export function matching<T>(values: Partial<T>): (row: T) => boolean {
  const names = Object.keys(values) as (keyof T)[];
  return (row) => names.every((name) => row[name] === values[name]);
}
