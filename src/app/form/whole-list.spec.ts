/*
 * Checks what a field shows for the same value before and after its list has loaded.
 */
import { WholeList } from './whole-list';

describe('WholeList', () => {
  const list = new WholeList(
    async () => [
      [3, 'México'],
      [5, 'Cuba'],
    ],
    ([, name]) => name === 'México',
  );

  it.each([
    ['an id', 5, 5, [5, 'Cuba']],
    ['an unknown id', 8, 8, undefined],
    ['an unknown pair', [8, 'Chile'], [8, 'Chile'], [8, 'Chile']],
    ['several ids', [5, 8], [5, 8], [[5, 'Cuba'], 8]],
    ['an empty value', false, false, [3, 'México']],
  ])('shows %s as it is while the list loads, and then with the names of the list', async (_, value, before, after) => {
    // Not awaited yet, so that the next line sees the loading state. The rows share one list, so
    // `open` must hide the entries loaded for the row before.
    const opened = list.open();
    expect(list.shown(value)).toEqual(before);
    await opened;
    expect(list.shown(value)).toEqual(after);
  });
});
