import { DateText, dayjs } from './dates';

/** Moments relative to now, in the phone's time zone. The language decides on which day a week starts. */
const moments = {
  ThisDay: () => dayjs(),
  Tomorrow: () => dayjs().add(1, 'day'),
  Next7Day: () => dayjs().add(7, 'day'),
  Next30Day: () => dayjs().add(30, 'day'),
  Next365Day: () => dayjs().add(365, 'day'),
  Last7Day: () => dayjs().subtract(7, 'day'),
  Last30Day: () => dayjs().subtract(30, 'day'),
  Last365Day: () => dayjs().subtract(365, 'day'),
  StartDay: () => dayjs().startOf('day'),
  EndDay: () => dayjs().endOf('day'),
  StartWeek: () => dayjs().startOf('week'),
  EndWeek: () => dayjs().endOf('week'),
  StartMonth: () => dayjs().startOf('month'),
  EndMonth: () => dayjs().endOf('month'),
  StartYear: () => dayjs().startOf('year'),
  EndYear: () => dayjs().endOf('year'),
  StartLastWeek: () => dayjs().subtract(1, 'week').startOf('week'),
  EndLastWeek: () => dayjs().subtract(1, 'week').endOf('week'),
  StartLastMonth: () => dayjs().subtract(1, 'month').startOf('month'),
  EndLastMonth: () => dayjs().subtract(1, 'month').endOf('month'),
  StartLastYear: () => dayjs().subtract(1, 'year').startOf('year'),
  EndLastYear: () => dayjs().subtract(1, 'year').endOf('year'),
};
type Moment = keyof typeof moments;

const toDay = (moment: Moment) => moments[moment]().format('YYYY-MM-DD');

/** For each moment a pair such as `getStartWeek` with the time and `getStartWeekNoHour` without it. */
const getters = Object.fromEntries(
  (Object.keys(moments) as Moment[]).flatMap((moment) => [
    [`get${moment}`, () => moments[moment]().format('YYYY-MM-DD HH:mm:ss')],
    [`get${moment}NoHour`, () => toDay(moment)],
  ]),
) as Record<`get${Moment}${'' | 'NoHour'}`, () => string>;

/** A domain that compares a field with days. */
export type DayDomain = [field: string, operator: '>=' | '<=' | '<', day: string][];

/** The domain of a range of days, both ends included. */
const days =
  (from: Moment, to: Moment) =>
  (field: string): DayDomain => [
    [field, '>=', toDay(from)],
    [field, '<=', toDay(to)],
  ];

const isoDate = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d)(?:(:\d\d)(?:\.\d+)?)?)?(Z|[+-]\d\d:\d\d)?$/;

/** Dates and date ranges for forms and lists. `getDomain_…` returns the domain of a range relative to today. */
export const DateUtils = {
  ...getters,

  getDomain_Today: (field: string): DayDomain => [
    [field, '>=', toDay('ThisDay')],
    [field, '<', toDay('Tomorrow')],
  ],
  getDomain_ThisWeek: days('StartWeek', 'EndWeek'),
  getDomain_LastWeek: days('StartLastWeek', 'EndLastWeek'),
  getDomain_Last7Day: days('Last7Day', 'ThisDay'),
  getDomain_ThisMonth: days('StartMonth', 'EndMonth'),
  getDomain_LastMonth: days('StartLastMonth', 'EndLastMonth'),
  getDomain_Last30Day: days('Last30Day', 'ThisDay'),
  getDomain_ThisYear: days('StartYear', 'EndYear'),
  getDomain_LastYear: days('StartLastYear', 'EndLastYear'),
  getDomain_Last365Day: days('Last365Day', 'ThisDay'),

  /** Converts the server's UTC to the phone's time zone. */
  toLocal: (time: DateText): DateText => time && dayjs.utc(time).local().format('YYYY-MM-DD HH:mm:ss'),
  toUtc: (time: DateText): DateText => time && dayjs(time).utc().format('YYYY-MM-DD HH:mm:ss'),

  /** Moves a time to another day and keeps the local time of day; an empty time becomes noon. */
  moveTo: (time: DateText, day: DateText): DateText =>
    day && `${day.slice(0, 10)} ${(time && dayjs.utc(time).local().format('HH:mm:ss')) || '12:00:00'}`,

  /** Whether a value is an existing date, with or without a time. */
  isValid(value: unknown): boolean {
    const text = value instanceof Date ? value.toJSON() : String(value);
    const [, day, minutes = '00:00', seconds = ':00', zone = ''] = isoDate.exec(text) ?? [];
    const written = `${day}T${minutes}${seconds}`;
    // `Date` turns the 30th of February into the 1st of March.
    const exists = !!new Date(`${written}Z`).toJSON()?.startsWith(written);
    const year = new Date(written + zone).getFullYear();
    return exists && year >= 0 && year <= 9999;
  },
};
