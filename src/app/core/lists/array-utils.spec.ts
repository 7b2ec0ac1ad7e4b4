/*
 * Checks the list helpers with small records and with pairs of id and name. Most cases mix ids,
 * pairs and longer lists, where the helpers differ.
 */
import { ArrayUtils } from './array-utils';

describe('ArrayUtils', () => {
  it('finds and removes by id, given as number or text', () => {
    const pairs: [number, string][] = [
      [4, 'Four'],
      [5, 'Five'],
    ];
    expect(ArrayUtils.getItemByAttId0(pairs, '5')).toBe(pairs[1]);
    expect(ArrayUtils.removeItemByAttId0(pairs, '5')).toEqual([pairs[0]]);
    expect(ArrayUtils.removeItem([{ id: 4 }, { id: 5 }], '5', 'id')).toEqual([{ id: 4 }]);
    expect(ArrayUtils.removeItem([4, 5], 4)).toEqual([5]);
  });

  it('turns pairs into ids; `OfPairs` leaves longer lists unchanged', () => {
    const triple = [1, 2, 3];
    expect(ArrayUtils.getArrayItemsOnlyFirstPositionOfPairs([[5, 'Five'], triple, 7])).toEqual([5, triple, 7]);
    expect(ArrayUtils.getArrayItemsOnlyFirstPosition([[5, 'Five'], triple, 7])).toEqual([5, 1, 7]);
    // Only names ending in "_id" count, so the two ids in `tag_ids` aren't taken for a pair, and
    // false stays.
    expect(ArrayUtils.changeServerIdToLocalId({ city_id: [5, 'Five'], tag_ids: [1, 2], state_id: false })).toEqual({
      city_id: 5,
      tag_ids: [1, 2],
      state_id: false,
    });
  });

  it('sorts in both directions, and keeps the first record of each value', () => {
    const list = [{ n: 2 }, { n: 10 }, { n: 1 }, { n: 10 }];
    // Must come before the sorting, which reorders `list` itself and would make the result 1, 2,
    // 10.
    expect(ArrayUtils.removeDuplicates(list, 'n')).toEqual([{ n: 2 }, { n: 10 }, { n: 1 }]);
    expect(ArrayUtils.sortItemByObjectAndAtt(list, 'n').map(({ n }) => n)).toEqual([1, 2, 10, 10]);
    expect(ArrayUtils.sortInverseItemByObjectAndAtt(list, 'n').map(({ n }) => n)).toEqual([10, 10, 2, 1]);
  });
});
