/*
 * Checks the neighbours of an id and the choice of the next page, mainly at the ends of a list.
 */
import { ListPager } from './list-pager';

describe('ListPager', () => {
  // For the missing id 5, `indexOf` gives -1: the next index is 0, so the first id follows, and
  // nothing comes before.
  it.each([
    { ids: [4, 9], id: 4, next: 9, before: null, nextIndex: 1, beforeIndex: null, position: 1 },
    { ids: [4, 9], id: 9, next: null, before: 4, nextIndex: null, beforeIndex: 0, position: 2 },
    { ids: [4, 9], id: 5, next: 4, before: null, nextIndex: 0, beforeIndex: null, position: 0 },
    { ids: [], id: 5, next: null, before: null, nextIndex: null, beforeIndex: null, position: 0 },
  ])('finds the neighbours of $id in $ids', ({ ids, id, next, before, nextIndex, beforeIndex, position }) => {
    expect(ListPager.getNextId(ids, id)).toBe(next);
    expect(ListPager.getBeforeId(ids, id)).toBe(before);
    expect(ListPager.getNextIndex(ids, id)).toBe(nextIndex);
    expect(ListPager.getBeforeIndex(ids, id)).toBe(beforeIndex);
    expect(ListPager.getPositionList(ids, id)).toBe(position);
  });

  // Page 0 means nothing is loaded yet, so page 1 is requested even with a count of 0. A missing
  // pager counts as 0 pages.
  it.each([
    [0, { page_count: 0 }, 1, true],
    [1, { page_count: 3 }, 2, true],
    [3, { page_count: 3 }, 3, false],
    [2, undefined, 2, false],
  ])('after page %i of %o asks for page %i, more data: %s', (page, pager, next, hasMoreData) => {
    expect(ListPager.getPageOfPager(page, pager)).toEqual({ page: next, hasMoreData });
  });

  it('lists the ids of records, without empty ones', () => {
    expect(ListPager.getListofPages([{ id: 4 }, { id: 0 }, {}, { id: 9 }])).toEqual([4, 9]);
  });
});
