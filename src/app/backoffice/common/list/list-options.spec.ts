import { setDateLanguage } from '../../../core/language/dates';
import { DATE_FILTERS, dateFilters } from './list-options';

afterEach(() => setDateLanguage('en'));

/** The range of each filter as a short text. */
const ranges = () =>
  Object.values(DATE_FILTERS).map((getDomain) =>
    getDomain('date_invoice')
      .map(([, operator, day]) => `${operator}${day}`)
      .join(' '),
  );

it.each([
  // Thursday evening in Bogota, but already 1 March in UTC.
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
  // Sunday morning in Tokyo, but still Saturday in UTC. The previous month is shorter.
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
  vi.stubEnv('TZ', zone);
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
  setDateLanguage(lang);
  expect(ranges()).toEqual(expected);
});

it.each([
  ['COMUN_DATE_TODAY', '>=2024-03-31 05:00:00 <2024-04-01 05:00:00'],
  ['COMUN_DATE_LAST7DAY', '>=2024-03-24 05:00:00 <2024-04-01 05:00:00'],
] as const)('sends the phone’s days in UTC for a field with a time: %s', (name, expected) => {
  vi.stubEnv('TZ', 'America/Bogota');
  // The evening of 31 March in Bogota, but already 1 April in UTC.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-04-01T02:00:00Z') });
  const bounds = dateFilters('create_date', name)[0].domain.map((leaf) => leaf.slice(1)) as string[][];
  expect(bounds.map((bound) => bound.join('')).join(' ')).toBe(expected);
});
