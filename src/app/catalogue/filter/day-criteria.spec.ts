/*
 * Checks how chosen days shift once they have passed, with a fake clock and a calendar that
 * answers without a dialog.
 */
import { TestBed } from '@angular/core/testing';
import { CalendarPicker } from '../../shared/dates/calendar-picker';
import { DayCriterion } from './day-criterion';
import { StayCriterion } from './stay-criterion';

const range = { start: '2024-05-20', end: '2024-05-23' };
const calendar = { pickDay: async () => range.start, pickRange: async () => range };

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: CalendarPicker, useValue: calendar }] });
  vi.useFakeTimers();
});
afterEach(() => void vi.useRealTimers());

// On 23 May, the last chosen day, a stay needs a later checkout and moves to the 24th, while a
// trip may still end on the 23rd.
it.each([
  [20, 20, 23, 23],
  [21, 21, 23, 23],
  [23, 23, 24, 23],
  [25, 25, 26, 26],
])(
  'on %i May, the chosen days 20 to 23 mean a stay from %i to %i, or a trip until %i',
  async (now, first, last, back) => {
    const criteria = TestBed.runInInjectionContext(() => [
      new DayCriterion(),
      new StayCriterion(),
      new StayCriterion(true),
    ]);
    // The choice is made before the range begins, so only the second clock change can shift the
    // days.
    vi.setSystemTime('2024-05-15T12:00');
    for (const criterion of criteria) await criterion.choose();
    vi.setSystemTime(`2024-05-${now}T23:59`);
    const [checkin, ...checkouts] = [first, last, back].map((day) => `2024-05-${day}`);
    expect(criteria.map((criterion) => criterion.query())).toEqual([
      { checkin },
      ...checkouts.map((checkout) => ({ checkin, checkout })),
    ]);
  },
);
