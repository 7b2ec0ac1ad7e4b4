/*
 * Pins down the date ranges, week bounds, conversions and validity check of DateUtils in chosen
 * time zones. The filters are run through DATE_FILTERS, so the expected ranges stand in the order
 * of its keys. Zone, clock and language are global, which is why they are put back after each
 * test.
 */
import { setDateLanguage } from '../../core/language/dates';
import { DATE_FILTERS } from './list-options';
import { DateUtils } from './date-utils';

describe('DateUtils', () => {
  // Only Date is faked, so timers keep running as usual. Node takes up a changed TZ while it runs,
  // which lets one process go through several zones.
  const setClock = (zone: string, now: string) => {
    vi.stubEnv('TZ', zone);
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
  };

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
    setDateLanguage('en');
  });

  /** The bounds of each filter, to show at a glance what a list asks for. */
  const ranges = () =>
    Object.values(DATE_FILTERS).map((getDomain) =>
      getDomain('create_date')
        .map(([, operator, day]) => `${operator}${day}`)
        .join(' '),
    );

  // Today ends before the next day, while the other ranges include their last day. The ranges over
  // a number of days count back from today: 30 days before 29 February is 30 January, and 365 days
  // before it is 1 March 2023.
  it.each([
    // A Thursday evening in the west, when Greenwich has the first of March already.
    [
      'es',
      'America/Bogota',
      '2024-03-01T02:05:09Z',
      [
        '>=2024-02-29 <2024-03-01',
        '>=2024-02-26 <=2024-03-03',
        '>=2024-02-19 <=2024-02-25',
        '>=2024-02-22 <=2024-02-29',
        '>=2024-02-01 <=2024-02-29',
        '>=2024-01-01 <=2024-01-31',
        '>=2024-01-30 <=2024-02-29',
        '>=2024-01-01 <=2024-12-31',
        '>=2023-01-01 <=2023-12-31',
        '>=2023-03-01 <=2024-02-29',
      ],
    ],
    // A Sunday morning in the east, when Greenwich still has Saturday. The month before is shorter.
    [
      'en',
      'Asia/Tokyo',
      '2024-03-30T20:00:00Z',
      [
        '>=2024-03-31 <2024-04-01',
        '>=2024-03-31 <=2024-04-06',
        '>=2024-03-24 <=2024-03-30',
        '>=2024-03-24 <=2024-03-31',
        '>=2024-03-01 <=2024-03-31',
        '>=2024-02-01 <=2024-02-29',
        '>=2024-03-01 <=2024-03-31',
        '>=2024-01-01 <=2024-12-31',
        '>=2023-01-01 <=2023-12-31',
        '>=2023-04-01 <=2024-03-31',
      ],
    ],
  ] as const)("filters by the phone's days: %s in %s at %s", (lang, zone, now, expected) => {
    setClock(zone, now);
    setDateLanguage(lang);
    expect(ranges()).toEqual(expected);
  });

  it('begins the week on the day that the language of the app asks for, also over the end of a year', () => {
    setClock('Europe/Madrid', '2025-01-01T10:00:00Z');
    // A function, so that the bounds are worked out again after each change of language.
    const getWeek = () => [DateUtils.getStartWeek(), DateUtils.getEndWeek()];
    setDateLanguage('es');
    expect(getWeek()).toEqual(['2024-12-30 00:00:00', '2025-01-05 23:59:59']);
    setDateLanguage('en');
    expect(getWeek()).toEqual(['2024-12-29 00:00:00', '2025-01-04 23:59:59']);
  });

  // Guayaquil is five hours behind UTC, so 02:30 on the 15th is 21:30 on the 14th there. The move
  // keeps that local hour and its result stays in local time; without a stored time, noon is
  // taken.
  it.each([
    ['2024-05-15 02:30:00', '2024-05-14 21:30:00', '2024-07-01 21:30:00'],
    [false, false, '2024-07-01 12:00:00'],
  ] as const)('moves %s, here %s, to another day', (stored, shown, moved) => {
    vi.stubEnv('TZ', 'America/Guayaquil');
    expect([DateUtils.toLocal(stored), DateUtils.moveTo(stored, '2024-07-01')]).toEqual([shown, moved]);
  });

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
    // The year 10000 in Tokyo.
    ['9999-12-31T20:00:00Z', false],
    ['tomorrow', false],
    ['', false],
    [false, false],
    [null, false],
  ])('tells whether %s is a date: %s', (value, valid) => {
    // Nine hours ahead of UTC, so 20:00 on the last day of 9999 is already 05:00 on the first of
    // January here.
    vi.stubEnv('TZ', 'Asia/Tokyo');
    expect(DateUtils.isValid(value)).toBe(valid);
  });
});
