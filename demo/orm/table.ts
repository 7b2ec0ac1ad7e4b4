/*
 * Keeps the records of one model in memory and answers searches, reads, groupings and writes on
 * them. Searches turn a domain into a test on rows, and reads pass through `value`, which adds
 * computed fields, child lists, translations and the values of unset fields. Writes pass through
 * `assign`, which converts plain values and runs commands on lists. Tables reach each other
 * through `db`, so following a relation or changing a list may read or write another table.
 * One-to-many lists are not stored: they are derived from the children and cached until a write or
 * deletion in the child table.
 */
import { joinDomain, positive, Test, valueTest } from './domain';
import { Database, Domain, Field, FieldList, Group, Model, ModelDefinition, ReadOptions, Row, Values } from './types';
import { sortRows, toStored, toWanted } from './values';

/**
 * Narrows `model` to return a `Table`, so that tables can call each other's private methods, such
 * as `leaf` and `childrenOf`.
 */
interface Tables extends Database {
  readonly lang: string;
  model(name: string): Table;
}

export class Table implements Model {
  private readonly rows = new Map<number, Row>();
  private readonly fields: Map<string, Field>;
  /** The fields that domains may name: those of the definition, and all that have ever been written. */
  private readonly names = new Set(['id', 'name', 'display_name', 'active']);
  /** Caches one-to-many lists: for each inverse field, the child ids by parent id. Cleared by each change. */
  private readonly children = new Map<string, Map<unknown, number[]>>();
  private readonly translated: Set<string>;
  /** What users have written in English, by record id. Otherwise `db` translates the Spanish text. */
  private readonly english = new Map<number, Values>();
  /**
   * Deleting a record leaves this as it is, so its id isn't given to the next one.
   */
  private lastId = 0;

  constructor(
    readonly definition: ModelDefinition,
    private readonly db: Tables,
  ) {
    this.translated = new Set(definition.translated);
    this.fields = new Map(Object.entries(definition.fields ?? {}));
    for (const name of this.fields.keys()) this.names.add(name);
  }

  /**
   * Initial records take the same path as new ones, so they get defaults, and their lists may hold
   * plain ids or commands.
   */
  load(): void {
    for (const { id, ...values } of this.definition.records ?? []) {
      this.insert((id as number) ?? this.lastId + 1, values);
    }
    // This has to follow the loop, or initial records without an id would be numbered from the
    // clock too.
    if (this.definition.idsFromClock) this.lastId = Math.floor(Date.now() / 1000);
  }

  /**
   * A limit of 0 means no limit, the same as none given.
   */
  search(domain: Domain = [], { order, offset = 0, limit }: ReadOptions = {}): number[] {
    const rows = this.sort(this.find(domain), order);
    return rows.slice(offset, limit ? offset + limit : undefined).map(({ id }) => id);
  }

  count(domain: Domain = []): number {
    return this.find(domain).length;
  }

  /**
   * Ids without a record are skipped, so the result can be shorter than `ids`. An empty field list
   * means all fields.
   */
  read(ids: number[], fields?: FieldList): Row[] {
    return this.rowsOf(ids).map((row) => this.readRow(row, fields?.length ? fields : this.allFields(row)));
  }

  searchRead(domain?: Domain, fields?: FieldList, options?: ReadOptions): Row[] {
    return this.read(this.search(domain, options), fields);
  }

  /**
   * Collects the matching rows by the value of one field, then adds a count, the sums and a domain
   * that finds the same rows. Dates are grouped by month: for "start:month" the field is `start`,
   * and "2026-05-31 21:00:00" falls under "2026-05".
   */
  readGroup(domain: Domain, fields: string[], groupBy: string, options: ReadOptions = {}): Group[] {
    const { order = '', offset = 0, limit } = options;
    const [name] = groupBy.split(':');
    const isDate = ['date', 'datetime'].includes(this.fields.get(name)?.type ?? '');
    // The sums are spread over the group after its own value, so a sum of the grouping field would
    // overwrite that value.
    const sums = this.numbers(fields).filter((field) => field !== name);
    const [orderField = '', way = ''] = order.split(/[\s,]+/);

    const found = new Map<unknown, Row[]>();
    const matching = this.find(domain);
    // Like Odoo, don't sort the groups if the order uses a field that they don't contain.
    const isSorted = !order || orderField === groupBy || sums.includes(orderField);
    // A Map keeps its keys in the order they were added, so the order of the rows here becomes the
    // order of the groups.
    for (const row of isSorted ? this.sort(matching, orderField === name ? order : name) : matching) {
      const value = this.value(row, name);
      const key = isDate && value ? String(value).slice(0, 7) : value;
      const group = found.get(key);
      if (group) group.push(row);
      else found.set(key, [row]);
    }
    // The group's terms can go before those of the caller: terms at the top level are joined by
    // "and", and a "|" in the domain applies only to what follows it. Unset dates have the key
    // false and are found by "=".
    const groups = [...found].map(([key, rows]): Group => ({
      [groupBy]: isDate && key ? monthName(String(key), this.db.lang) : this.pair(name, key),
      [`${name}_count`]: rows.length,
      ...this.sumUp(rows, sums),
      __domain: [...(isDate && key ? monthDomain(name, String(key)) : [[name, '=', key]]), ...domain],
    }));
    // Sums are known only now. The sort is stable, so groups with equal sums keep the order they
    // had.
    if (sums.includes(orderField)) {
      const direction = /^desc$/i.test(way) ? -1 : 1;
      groups.sort((a, b) => (Number(a[orderField]) - Number(b[orderField])) * direction);
    }
    return groups.slice(offset, limit ? offset + limit : undefined);
  }

  totals(domain: Domain, fields: string[]): Values {
    const rows = this.find(domain);
    return { __count: rows.length, ...this.sumUp(rows, this.numbers(fields)) };
  }

  /**
   * Other fields are dropped without an error. Computed numbers stay, because only the type
   * counts.
   */
  private numbers(fields: string[]): string[] {
    return fields.filter((field) => this.fields.get(field)?.type === 'number');
  }

  /** Like Odoo, returns null for the sum or mean of no records. */
  private sumUp(rows: Row[], fields: string[]): Values {
    // Unset numbers count as 0, also in a mean: unset and 2 give (0 + 2) / 2 = 1.
    const total = (field: string) =>
      rows.reduce((sum, row) => sum + Number(this.value(row, field)), 0) /
      (this.fields.get(field)?.mean ? rows.length : 1);
    return Object.fromEntries(fields.map((field) => [field, rows.length ? total(field) : null]));
  }

  nameGet(ids: number[]): [number, string][] {
    return this.rowsOf(ids).map((row) => [row.id, this.nameOf(row)]);
  }

  nameSearch(name: string, domain: Domain = [], limit = 100): [number, string][] {
    return this.nameGet(this.search(name ? [['display_name', 'ilike', name], ...domain] : domain, { limit }));
  }

  create(values: Values): number {
    return this.insert(this.lastId + 1, values);
  }

  /**
   * `onWrite` sees the row with the new values already in it. What it returns is assigned
   * directly, so it doesn't trigger itself again.
   */
  write(ids: number[], values: Values): void {
    for (const row of this.rowsOf(ids)) {
      this.assign(row, values);
      this.assign(row, this.definition.onWrite?.(row, values, this.db) ?? {});
    }
    this.children.clear();
  }

  /**
   * References to the deleted records stay in place. A many-to-one to one of them then reads as
   * false, because `nameGet` finds no row.
   */
  unlink(ids: number[]): void {
    ids.forEach((id) => this.rows.delete(id));
    this.children.clear();
  }

  private insert(id: number, values: Values): number {
    if (this.rows.has(id)) {
      throw new Error(`${this.definition.name} has two records with the id ${id}.`);
    }
    this.lastId = Math.max(this.lastId, id);
    // The row must exist before `write`, which looks it up by id and skips ids it doesn't find.
    this.rows.set(id, { id });
    // Given values win over defaults, even a key whose value is undefined.
    this.write([id], { ...this.defaults(), ...values });
    return id;
  }

  defaults(): Values {
    return Object.fromEntries(
      [...this.fields]
        .filter(([, field]) => field.default !== undefined)
        .map(([name, { default: value }]) => [name, typeof value === 'function' ? value() : value]),
    );
  }

  private assign(row: Row, values: Values): void {
    for (const [name, value] of Object.entries(values)) {
      const field = this.fields.get(name);
      // The name is noted before the skip below, so domains may name a field even if its value is
      // ignored here.
      this.names.add(name);
      if (name === 'id' || field?.compute) continue;
      if (field?.type === 'many2many' || field?.type === 'one2many') {
        this.link(row, name, field, value);
      } else if (row[name] && this.isEnglish && this.translated.has(name)) {
        // Like Odoo, keep the Spanish text.
        this.english.set(row.id, { ...this.english.get(row.id), [name]: value });
      } else {
        // This also takes the first text written in English, when the row has no Spanish text to
        // keep.
        row[name] = toStored(field, value);
      }
    }
  }

  /** Runs the commands of a list: 0 creates, 1 changes, 2 deletes, 3 unlinks, 4 links, 5 empties, 6 replaces. */
  private link(row: Row, name: string, field: Field & { model: string }, commands: unknown): void {
    const others = this.db.model(field.model);
    const inverse = field.type === 'one2many' ? field.inverse : undefined;
    // The list before the commands is needed at the end, to see which children have left or
    // joined.
    const before = this.ids(row, name);
    let ids = new Set(before);
    // Anything but a list, such as false, changes nothing. A plain id counts as command 4, so [1,
    // 3] links both records and removes none.
    for (const command of Array.isArray(commands) ? commands : []) {
      const [code, id, value] = Array.isArray(command) ? command : [4, command];
      if (code === 0) ids.add(others.create({ ...value, ...(inverse && { [inverse]: row.id }) }));
      if (code === 1) others.write([id], value);
      if (code === 2) others.unlink([id]);
      if (code === 2 || code === 3) ids.delete(id);
      if (code === 4) ids.add(id);
      if (code === 5) ids.clear();
      if (code === 6) ids = new Set(value);
    }
    if (!inverse) {
      // Stored as a new list on this side only. The related model learns nothing of it.
      row[name] = [...ids];
      return;
    }
    others.write(
      before.filter((id) => !ids.has(id)),
      { [inverse]: false },
    );
    others.write(
      [...ids].filter((id) => !before.includes(id)),
      { [inverse]: row.id },
    );
  }

  /**
   * Inactive records are hidden unless a term names `active` itself; a path such as
   * `zone_id.active` doesn't count. The test is built before any row is visited, so an invalid
   * field throws even if the table is empty.
   */
  private find(domain: Domain): Row[] {
    const namesActive = domain.some((term) => Array.isArray(term) && term[0] === 'active');
    const matches = joinDomain(domain, (leaf) => this.leaf(leaf as [string, string, unknown]));
    return [...this.rows.values()].filter((row) => (namesActive || row['active'] !== false) && matches(row));
  }

  private leaf([path, sign, wanted]: [string, string, unknown]): Test<Row> {
    const [name, ...rest] = path.split('.');
    if (!this.names.has(name)) throw new Error(`Invalid field '${name}' in a domain of ${this.definition.name}.`);
    const related = this.related(name);
    if (rest.length) {
      if (!related) {
        throw new Error(`"${name}" of ${this.definition.name} is no relation.`);
      }
      // The rest of the path, with its operator, is tested on the related model. A "not" therefore
      // applies to each related record, and a row without one doesn't match.
      const test = related.leaf([rest.join('.'), sign, wanted]);
      const matches = memoize((id) => related.rowsOf([id]).some(test));
      return (row) => this.ids(row, name).some(matches);
    }
    const [operator, negated] = positive(sign);
    const test = this.fieldTest(name, operator, wanted);
    // Here "not" applies to the whole list: `guide_ids not in [3]` means that no guide is 3, which
    // holds for an empty list too.
    return negated ? (row) => !test(row) : test;
  }

  private fieldTest(name: string, operator: string, wanted: unknown): Test<Row> {
    const related = this.related(name);
    if (operator === 'child_of') {
      // Without a relation, as for `id`, the hierarchy is that of this model. A record belongs to
      // its own family: with owner 3 below 2 below 1, the line is [3, 2, 1], so `child_of 2`
      // matches.
      const family = related ?? this;
      const isParent = valueTest('in', wanted);
      return (row) => this.ids(row, name).some((id) => family.lineage(id).some(isParent));
    }
    const field = this.fields.get(name);
    const test = valueTest(operator, toWanted(field, operator, wanted));
    if (!related) {
      return (row) => test(this.value(row, name));
    }
    // When compared with a text, a relation is searched by the names of its records.
    const byName = [wanted].flat().some((value) => typeof value === 'string');
    // A text with digits is also compared with names, so ids must come as numbers to be matched as
    // ids.
    const matches = byName ? memoize((id) => related.rowsOf([id]).some((other) => test(related.nameOf(other)))) : test;
    return (row) => {
      const ids = this.ids(row, name);
      // An empty relation is tested as false, which is how `zone_id = false` finds records without
      // a zone.
      return ids.length ? ids.some((id) => matches(id)) : test(false);
    };
  }

  /** The ids of the record, its parent, the parent's parent and so on. */
  private lineage(id: number): number[] {
    // The set ends the walk if the parents form a loop.
    const line = new Set<number>();
    for (
      let next: unknown = id;
      next && !line.has(next as number);
      next = this.rows.get(next as number)?.['parent_id']
    ) {
      line.add(next as number);
    }
    return [...line];
  }

  /**
   * Without an order, that of the model applies; an empty text means by id.
   */
  private sort(rows: Row[], order = this.definition.order ?? 'id'): Row[] {
    return sortRows(rows, order || 'id', (name) => {
      const related = this.related(name);
      const { type, compute } = this.fields.get(name) ?? {};
      // A number that was never written is read as 0, but sorted as unset.
      if (type === 'number' && !compute) return (row) => row[name] ?? false;
      if (!related) return (row) => this.value(row, name);
      // A list is sorted by the name of its first record, and an empty relation as unset.
      const nameOf = memoize((id) => related.rowsOf([id]).map((other) => related.nameOf(other))[0] ?? false);
      return (row) => nameOf(this.ids(row, name)[0]);
    });
  }

  private readRow(row: Row, fields: FieldList): Row {
    const values: Row = { id: row.id };
    for (const entry of fields) {
      if (typeof entry === 'string') {
        // Don't replace nested records: a relation may be requested in both ways.
        values[entry] ??= this.pair(entry, this.value(row, entry));
        continue;
      }
      for (const [name, nested] of Object.entries(entry)) {
        // Nested records come as a list even for a many-to-one, and a field without a relation
        // gives an empty one.
        values[name] = this.related(name)?.read(this.ids(row, name), nested) ?? [];
      }
    }
    return values;
  }

  private allFields(row: Row): string[] {
    return [...new Set(['display_name', ...this.fields.keys(), ...Object.keys(row)])];
  }

  /** Returns a many-to-one as id and name, any other value unchanged. */
  private pair(name: string, value: unknown): unknown {
    const field = this.fields.get(name);
    return field?.type === 'many2one' ? (this.db.model(field.model).nameGet([value as number])[0] ?? false) : value;
  }

  /**
   * The order of the checks matters: a computed field ignores anything stored, and a one-to-many
   * is asked of the child table. Unset fields get a value that suits their type, for example 0 for
   * numbers.
   */
  private value(row: Row, name: string): unknown {
    const field = this.fields.get(name);
    if (field?.compute) return field.compute(this.localize(row), this.db);
    if (field?.type === 'one2many') return this.db.model(field.model).childrenOf(field.inverse, row.id);
    if (field?.type === 'many2many') return row[name] ?? [];
    if (name === 'display_name') return this.value(row, 'name');
    if (name === 'active') return row['active'] ?? true;
    return this.text(row, name) ?? toStored(field, false);
  }

  private get isEnglish(): boolean {
    // Variants such as en_US and en_GB share the same texts.
    return this.db.lang.startsWith('en');
  }

  /** A stored value, translated if the field is. */
  private text(row: Row, name: string): unknown {
    const value = row[name];
    if (typeof value !== 'string' || !this.isEnglish || !this.translated.has(name)) return value;
    // A text that a user emptied in English stays empty, as only null and undefined fall back to
    // the translation.
    return this.english.get(row.id)?.[name] ?? this.db.translate(value);
  }

  /** The record as computed fields see it. */
  private localize(row: Row): Row {
    if (!this.isEnglish || !this.translated.size) return row;
    // A copy, so that the translated texts don't end up in the stored row.
    return { ...row, ...Object.fromEntries([...this.translated].map((name) => [name, this.text(row, name)])) };
  }

  private nameOf(row: Row): string {
    return String(this.value(row, 'display_name') || `${this.definition.name},${row.id}`);
  }

  /**
   * One search serves the lists of all parents. It leaves out inactive children and keeps the
   * order of the child model. The cached list itself is returned, so callers must not change it.
   */
  private childrenOf(inverse: string, parent: number): number[] {
    let index = this.children.get(inverse);
    if (!index) {
      index = new Map();
      for (const id of this.search([[inverse, '!=', false]])) {
        const owner = this.rows.get(id)?.[inverse];
        const siblings = index.get(owner);
        if (siblings) siblings.push(id);
        else index.set(owner, [id]);
      }
      this.children.set(inverse, index);
    }
    return index.get(parent) ?? [];
  }

  private related(name: string): Table | undefined {
    const field = this.fields.get(name);
    return field && 'model' in field ? this.db.model(field.model) : undefined;
  }

  private ids(row: Row, name: string): number[] {
    const value = this.value(row, name);
    return Array.isArray(value) ? value : value ? [value as number] : [];
  }

  /**
   * Keeps the order of the ids and includes inactive records.
   */
  private rowsOf(ids: number[]): Row[] {
    return ids.flatMap((id) => this.rows.get(id) ?? []);
  }
}

/** Caches the results by id, because many records refer to the same few. */
function memoize<T>(compute: (id: number) => T): (id: number) => T {
  const results = new Map<number, T>();
  return (id) => {
    // Asks `has` rather than testing the result, so that false is cached as well.
    if (!results.has(id)) results.set(id, compute(id));
    return results.get(id) as T;
  };
}

function monthName(month: string, lang: string): string {
  // The date is read as midnight UTC. With the 1st, time zones west of it would show the month
  // before; the 15th leaves room. Locale names need a hyphen: "es-ES".
  const name = new Date(`${month}-15`).toLocaleDateString(lang.replace('_', '-'), { month: 'long' });
  return `${name} ${month.slice(0, 4)}`;
}

function monthDomain(name: string, month: string): Domain {
  const [year, number] = month.split('-').map(Number);
  // The end is excluded, so the last day counts in full: "2026-12" runs from "2026-12-01" to
  // before "2027-01-01".
  const next = number === 12 ? `${year + 1}-01` : `${year}-${String(number + 1).padStart(2, '0')}`;
  return [
    [name, '>=', `${month}-01`],
    [name, '<', `${next}-01`],
  ];
}
