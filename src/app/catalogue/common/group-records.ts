/** The records of a list that have the same value in the field by which they are grouped. */
export interface ListDataGroup<T> {
  /** The value, of a pair its id; undefined for records without one. */
  key: unknown;
  name?: string;
  list: readonly T[];
}

/** Groups records by a field, in the order in which the values come. */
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
