/** Finds neighbours in the ids of a list, and the next page to load. */
export class ListPager {
  static getListofPages<Id>(records: readonly { id?: Id }[]): Id[] {
    return records.flatMap(({ id }) => id || []);
  }

  static getNextId<Id>(ids: readonly Id[], id: Id): Id | null {
    return ids[ids.indexOf(id) + 1] ?? null;
  }

  static getBeforeId<Id>(ids: readonly Id[], id: Id): Id | null {
    return ids[ids.indexOf(id) - 1] ?? null;
  }

  static getNextIndex(ids: readonly number[], id: number): number | null {
    const next = ids.indexOf(id) + 1;
    return next < ids.length ? next : null;
  }

  static getBeforeIndex(ids: readonly number[], id: number): number | null {
    const index = ids.indexOf(id);
    return index > 0 ? index - 1 : null;
  }

  /** Starts at 1; 0 for an id that is not in the list. */
  static getPositionList<Id>(ids: readonly Id[], id: Id): number {
    return ids.indexOf(id) + 1;
  }

  /** The page to load next. `page` is the last loaded one, 0 if there is none. */
  static getPageOfPager(page: number, pager?: { page_count?: number }): { page: number; hasMoreData: boolean } {
    const hasMoreData = page === 0 || page < (pager?.page_count ?? 0);
    return { page: hasMoreData ? page + 1 : page, hasMoreData };
  }
}
