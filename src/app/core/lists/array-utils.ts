import { X2manyCommand } from '../server/records';

/**
 * Functions for lists of records. Those with a loose comparison (`==`) also find the id 5 for the text "5", which forms
 * and addresses contain.
 */
export class ArrayUtils {
  static getItem<T>(list: readonly T[], value: unknown): T | undefined {
    return list.find((item) => item === value);
  }

  static getItemByAtt<T>(list: readonly T[], value: unknown, att: keyof T): T | undefined {
    return list.find((item) => item[att] === value);
  }

  /** Finds the pair with an id; compares loosely. */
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

  /** Removes the items that equal the value, or whose `att` does; compares loosely. */
  static removeItem<T>(list: readonly T[], value: unknown, att?: keyof T): T[] {
    return list.filter((item) => (att === undefined ? item : item[att]) != value);
  }

  static removeItemByAttId0<T extends readonly unknown[]>(list: readonly T[], value: unknown): T[] {
    return list.filter((item) => item[0] != value);
  }

  /** The command that replaces the records of a many-to-many field. A list of commands is returned unchanged. */
  static prepareArrayIds4Remplace(ids: readonly unknown[] | false | null | undefined): X2manyCommand[] {
    return ids && Array.isArray(ids[0]) ? (ids as X2manyCommand[]) : [[6, false, ids || []]];
  }

  /** Replaces pairs, and any other lists, by their first element. */
  static getArrayItemsOnlyFirstPosition<T>(list: readonly (T | readonly [T, ...unknown[]])[]): T[] {
    return list.map((item) => (Array.isArray(item) ? item[0] : item));
  }

  /** Replaces only lists of two elements by the first one. */
  static getArrayItemsOnlyFirstPositionOfPairs(list: readonly unknown[]): unknown[] {
    return list.map((item) => (Array.isArray(item) && item.length === 2 ? item[0] : item));
  }

  /** Keeps the first record for each value of `att`. */
  static removeDuplicates<T>(list: readonly T[], att: keyof T): T[] {
    const firsts = new Map<unknown, T>();
    for (const item of list) if (!firsts.has(item[att])) firsts.set(item[att], item);
    return [...firsts.values()];
  }

  /** Sorts the list in place. */
  static sortItemByObjectAndAtt<T>(list: T[], att: keyof T): T[] {
    return list.sort((a, b) => (a[att] < b[att] ? -1 : Number(a[att] > b[att])));
  }

  static sortInverseItemByObjectAndAtt<T>(list: T[], att: keyof T): T[] {
    return list.sort((a, b) => (a[att] > b[att] ? -1 : Number(a[att] < b[att])));
  }

  /** The values of `att`, without empty ones. */
  static getListofAtt<T, K extends keyof T>(list: readonly T[], att: K): T[K][] {
    return list.map((item) => item[att]).filter(Boolean);
  }

  /** Replaces the pairs in the record's "…_id" fields by their ids. Changes the record itself. */
  static changeServerIdToLocalId<T extends object | null | undefined>(record: T): T {
    const members = (record ?? {}) as Record<string, unknown>;
    for (const [name, value] of Object.entries(members)) {
      if (name.endsWith('_id') && Array.isArray(value)) members[name] = value[0];
    }
    return record;
  }
}
