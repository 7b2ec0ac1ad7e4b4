/*
 * Checks what `LineChanges` makes of a series of edits: the lines to show, from `applyTo`, and the
 * commands to send, from `getCommands`. Each test gets a new instance, so no change carries over
 * and ids start again. The stored lines are shared, so edits work on copies.
 */
import { LineChanges, OrderLine } from './line-changes';

describe('LineChanges', () => {
  const stored: OrderLine[] = [
    { id: 12, name: 'Hotel', product_id: [7, 'Hotel'], price_unit: 80, tax_id: [[1, 'VAT'], 2], procurement_ids: [4] },
    { id: 13, name: 'Bus' },
  ];
  const [hotel, bus] = stored;
  let changes: LineChanges;
  const names = () => changes.applyTo(stored).map(({ name }) => name);

  beforeEach(() => (changes = new LineChanges()));

  it('sends each change once, in order, and shows the lines that the order will have', () => {
    const motel = { ...hotel, name: 'Motel' };
    changes.save(motel, hotel);
    changes.delete(bus.id);
    const boat = { id: changes.getNewId(), add: true, name: 'Boat', currency_id: [3, 'USD'], tax_id: [] };
    // The opened line must differ from the saved one, here by its name, or `save` would record
    // nothing.
    changes.save(boat, { ...boat, name: '' });
    expect(names()).toEqual(['Motel', 'Boat']);
    changes.save({ ...motel, name: 'Inn' }, motel);
    expect(names()).toEqual(['Boat', 'Inn']);
    expect(changes.getCommands()).toEqual([
      [2, 13, false],
      [0, false, { name: 'Boat', currency_id: 3, tax_id: [[6, false, []]] }],
      [1, 12, { id: 12, name: 'Inn' }],
    ]);

    // Deleting the unsaved boat removes its change without a command. Deleting the hotel appends
    // [2, 12] after its update, which stays recorded.
    changes.delete(boat.id);
    changes.delete(hotel.id);
    expect(names()).toEqual([]);
    expect(changes.getCommands().map(([code, id]) => [code, id])).toEqual([
      [2, 13],
      [1, 12],
      [2, 12],
    ]);
  });

  it.each([
    ['nothing of an unchanged line', [{ tax_id: [1, 2], line_ids: [] }], undefined],
    // An earlier save may have stored the first change although its response was lost.
    ['a value that was changed back', [{ price_unit: 90 }, { price_unit: 80 }], { price_unit: 80 }],
    [
      'the price of another product, even if it is the same',
      [{ product_id: [8, 'Inn'] }],
      { product_id: 8, name: 'Hotel', price_unit: 80, tax_id: [[6, false, [1, 2]]] },
    ],
  ])('sends %s', (_, edits, values) => {
    let line = hotel;
    // Each edit opens the result of the one before: 80 to 90, then 90 to 80, so `price_unit`
    // counts as changed twice but is sent once.
    for (const edit of edits) {
      const opened = line;
      line = { ...line, ...edit };
      changes.save(line, opened);
    }
    expect(changes.getCommands()).toEqual(values ? [[1, 12, { id: 12, ...values }]] : []);
  });

  it('numbers new lines from -15 down', () => {
    expect([changes.getNewId(), changes.getNewId()]).toEqual([-15, -16]);
  });
});
