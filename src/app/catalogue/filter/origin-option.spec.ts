/*
 * Tests how groups of places become one flat list.
 */
import { getGroupedChildrenItems } from './origin-option';

it('gives each option a unique key and leaves out the search term', () => {
  const group = (id: number | string, ...ids: (number | string)[]) => {
    return { id, text: '', children: ids.map((id) => ({ id, text: '', model: '' })) };
  };
  const options = getGroupedChildrenItems([group('', 'term'), group(12, 1), group(2, 11)]);
  expect(options.map(({ id }) => id)).toEqual([1, 11]);
  // The terms at index 0 and 1 go; the third stays.
  expect(getGroupedChildrenItems([group('', 'term', 'term', 'term')], 2)).toHaveLength(1);
  // The keys are "1:12" and "11:2"; without the colon, both would be "112".
  expect(new Set(options.map(({ vid }) => vid)).size).toBe(2);
});
