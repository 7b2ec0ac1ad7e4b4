import { X2manyCommand } from '../server/records';

/**
 * Lookups in lists of records. Those that compare loosely also find the id 5 for "5", as forms and addresses hold it.
 */
export class ArrayUtils {
  static getItem<T>(list: readonly T[], value: unknown): T | undefined {
    return list.find((item) => item === value);
  }

  static getItemByAtt<T>(list: readonly T[], value: unknown, att: keyof T): T | undefined {
    return list.find((item) => item[att] === value);
  }

  /** Finds the pair of an id, loosely. */
  static getItemByAttId0<T extends readonly unknown[]>(list: readonly T[], value: unknown): T | undefined {
    return list.find((item) => item[0] == value);
  }

  static getItemByObjectAndAtt<T, K extends keyof T>(
    list: readonly T[],
    value: unknown,
    att: K,
    innerAtt: keyof T[K],
  ): T | undefined {
    return list.find((item) => item[att][innerAtt] === value);
  }

  /** Leaves out what loosely equals the value, or what has a member that does. */
  static removeItem<T>(list: readonly T[], value: unknown, att?: keyof T): T[] {
    return list.filter((item) => (att === undefined ? item : item[att]) != value);
  }

  static removeItemByAttId0<T extends readonly unknown[]>(list: readonly T[], value: unknown): T[] {
    return list.filter((item) => item[0] != value);
  }

  /** The value that makes a many-to-many field hold exactly these records. Commands stay as they are. */
  static prepareArrayIds4Remplace(ids: readonly unknown[] | false | null | undefined): X2manyCommand[] {
    return ids && Array.isArray(ids[0]) ? (ids as X2manyCommand[]) : [[6, false, ids || []]];
  }

  /** Turns the pairs of a list into their ids. */
  static getArrayItemsOnlyFirstPosition<T>(list: readonly (T | readonly [T, ...unknown[]])[]): T[] {
    return list.map((item) => (Array.isArray(item) ? item[0] : item));
  }

  /** The same, but a list that is no pair stays. */
  static getArrayItemsOnlyFirstPositionOfPairs(list: readonly unknown[]): unknown[] {
    return list.map((item) => (Array.isArray(item) && item.length === 2 ? item[0] : item));
  }

  /** Keeps the first record for each value of the member. */
  static removeDuplicates<T>(list: readonly T[], att: keyof T): T[] {
    const firsts = new Map<unknown, T>();
    for (const item of list) if (!firsts.has(item[att])) firsts.set(item[att], item);
    return [...firsts.values()];
  }

  /** Sorts the list itself. */
  static sortItemByObjectAndAtt<T>(list: T[], att: keyof T): T[] {
    return list.sort((a, b) => (a[att] < b[att] ? -1 : Number(a[att] > b[att])));
  }

  static sortInverseItemByObjectAndAtt<T>(list: T[], att: keyof T): T[] {
    return list.sort((a, b) => (a[att] > b[att] ? -1 : Number(a[att] < b[att])));
  }

  /** The member's values, without the empty ones. */
  static getListofAtt<T, K extends keyof T>(list: readonly T[], att: K): T[K][] {
    return list.map((item) => item[att]).filter(Boolean);
  }

  /** Turns the pairs in the record's "…_id" members into bare ids, in the record itself. */
  static changeServerIdToLocalId<T extends object | null | undefined>(record: T): T {
    const members = (record ?? {}) as Record<string, unknown>;
    for (const [name, value] of Object.entries(members)) {
      if (name.endsWith('_id') && Array.isArray(value)) members[name] = value[0];
    }
    return record;
  }
}
