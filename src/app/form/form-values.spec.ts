/*
 * Checks that `toIds` reduces pairs, records, lists of them and link commands to ids: `[6, false,
 * [5, 8]]` gives 5 and 8, `[5, false, false]` nothing.
 */
import { toIds } from './form-values';

describe('toIds', () => {
  it.each([
    [[5, 'Ana'], 5],
    [{ id: 5, name: 'Ana' }, 5],
    [
      [[5, 'Ana'], 8, { id: 9, name: 'Eva' }],
      [5, 8, 9],
    ],
    [
      [5, 8],
      [5, 8],
    ],
    [
      [
        [5, false, false],
        [6, false, [5, 8]],
        [4, 9, false],
      ],
      [5, 8, 9],
    ],
    [false, false],
  ])('converts %j to %j', (value, ids) => {
    expect(toIds(value)).toEqual(ids);
  });
});
