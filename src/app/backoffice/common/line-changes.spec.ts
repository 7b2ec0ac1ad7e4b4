/*
 * Walks one set of unsaved line changes from the first save to the last deletion, comparing the
 * lines shown with the commands sent. A fresh `LineChanges` for each test restarts the ids and
 * empties the changes.
 */
import { LineChanges, OrderLine } from './line-changes';

describe('LineChanges', () => {
  const stored: OrderLine[] = [
    { id: 12, name: 'Hotel', product_id: [7, 'Hotel'], tax_id: [[1, 'VAT'], 2], currency_id: [3, 'USD'] },
    { id: 13, name: 'Bus', procurement_ids: [4, 5] },
  ];
  const [hotel, bus] = stored;
  let changes: LineChanges;
  const names = () => changes.applyTo(stored).map(({ name }) => name);

  beforeEach(() => (changes = new LineChanges()));

  it('sends each change once, in order, and shows the lines that the order will have', () => {
    // The pair `[7, 'Hotel']` shrinks to 7, and the mixed taxes `[[1, 'VAT'], 2]` become the ids 1
    // and 2 inside one command.
    const hotelValues = { ...hotel, product_id: 7, tax_id: [[6, false, [1, 2]]], currency_id: 3 };
    changes.save(hotel);
    changes.delete(bus.id);
    const boat = { id: changes.getNewId(), add: true, name: 'Boat', tax_id: [] };
    changes.save(boat);
    expect(names()).toEqual(['Hotel', 'Boat']);
    changes.save({ ...hotel, name: 'Inn' });
    expect(names()).toEqual(['Boat', 'Inn']);
    expect(changes.getCommands()).toEqual([
      [2, 13, false],
      [0, false, { name: 'Boat', tax_id: [[6, false, []]] }],
      [1, 12, { ...hotelValues, name: 'Inn' }],
    ]);

    // Deleting the boat, id -15, drops its pending save; deleting the hotel appends a command
    // after its earlier save.
    changes.delete(boat.id);
    changes.delete(hotel.id);
    expect(names()).toEqual([]);
    expect(changes.getCommands().map(([code, id]) => [code, id])).toEqual([
      [2, 13],
      [1, 12],
      [2, 12],
    ]);
  });

  it('numbers new lines from -15 down', () => {
    expect([changes.getNewId(), changes.getNewId()]).toEqual([-15, -16]);
  });
});
