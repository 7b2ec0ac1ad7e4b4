/** The records of a list that have the same value in the field by which they are grouped. */
export interface ListDataGroup<T> {
  /** The common value, or its id if it is a pair; undefined for records without a value. */
  key: unknown;
  name?: string;
  list: readonly T[];
}

/** Groups records by a field. The groups keep the order in which their values first appear. */
export function groupRecords<T extends object>(records: readonly T[], field: string): ListDataGroup<T>[] {
  const groups = new Map<unknown, ListDataGroup<T> & { list: T[] }>();
  for (const record of records) {
    const value = (record as Record<string, unknown>)[field] || undefined;
    const [key, name] = Array.isArray(value) ? value : [value, value];
    const group = groups.get(key);
    if (group) group.list.push(record);
    else groups.set(key, { key, name, list: [record] });
  }
  return [...groups.values()];
}
