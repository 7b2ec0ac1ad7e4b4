/*
 * Pins down how `DateUtils` treats weeks, time zones and invalid input. The results depend on the
 * time zone and the date language, so each test sets its own zone, and the language returns to
 * English afterwards.
 */
import { DateUtils } from './date-utils';
import { setDateLanguage } from './dates';

describe('DateUtils', () => {
  afterEach(() => setDateLanguage('en'));

  it('starts the week on Monday in Spanish and on Sunday in English, also across the end of a year', () => {
    vi.stubEnv('TZ', 'Europe/Madrid');
    // A Wednesday, 11:00 in Madrid. Both weeks therefore begin in 2024: on Monday 30 December in
    // Spanish, on Sunday 29 December in English.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2025-01-01T10:00:00Z') });
    const getWeek = () => [DateUtils.getStartWeek(), DateUtils.getEndWeek()];
    setDateLanguage('es');
    expect(getWeek()).toEqual(['2024-12-30 00:00:00', '2025-01-05 23:59:59']);
    setDateLanguage('en');
    expect(getWeek()).toEqual(['2024-12-29 00:00:00', '2025-01-04 23:59:59']);
  });

  // Guayaquil is five hours behind UTC, so 02:30 is shown as 21:30 of the day before, and the new
  // day must keep 21:30. Without a stored date, noon is expected.
  it.each([
    ['2024-05-15 02:30:00', '2024-05-14 21:30:00', '2024-07-01 21:30:00'],
    [false, false, '2024-07-01 12:00:00'],
  ] as const)('moves %s (local time %s) to another day and keeps the local time', (stored, shown, moved) => {
    vi.stubEnv('TZ', 'America/Guayaquil');
    expect([DateUtils.toLocal(stored), DateUtils.moveTo(stored, '2024-07-01')]).toEqual([shown, moved]);
  });

  // The right format is not enough: 29 February exists in 2024 but not in 2023, and month 13 and
  // hour 25 don't exist.
  it.each<[unknown, boolean]>([
    ['2024-02-29', true],
    ['2024-02-29 10:15:00', true],
    ['2024-02-29T10:15', true],
    ['2024-02-29T10:15:00.000Z', true],
    ['2024-02-29T10:15:00+09:00', true],
    [new Date(), true],
    [new Date(NaN), false],
    ['2023-02-29', false],
    ['2024-02-30 10:15:00', false],
    ['2024-13-01', false],
    ['2024-02-29 25:00:00', false],
    // In Tokyo this is in the year 10000.
    ['9999-12-31T20:00:00Z', false],
    ['tomorrow', false],
    ['', false],
    [false, false],
    [null, false],
  ])('isValid(%s) returns %s', (value, valid) => {
    // Nine hours ahead of UTC: 20:00 UTC is 05:00 of the next day here, on which the row for 9999
    // depends.
    vi.stubEnv('TZ', 'Asia/Tokyo');
    expect(DateUtils.isValid(value)).toBe(valid);
  });
});
