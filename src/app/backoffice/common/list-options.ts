import { dayAfter } from '../../core/language/dates';
import { DateUtils, DayRange } from '../../core/lists/date-utils';
import { Domain } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/list-toolbar-component';

export const DATE_FILTERS = {
  COMUN_DATE_TODAY: DateUtils.getDomain_Today,
  COMUN_DATE_THISWEEK: DateUtils.getDomain_ThisWeek,
  COMUN_DATE_LASTWEEK: DateUtils.getDomain_LastWeek,
  COMUN_DATE_LAST7DAY: DateUtils.getDomain_Last7Day,
  COMUN_DATE_THISMONTH: DateUtils.getDomain_ThisMonth,
  COMUN_DATE_LASTMONTH: DateUtils.getDomain_LastMonth,
  COMUN_DATE_LAST1MONTH: DateUtils.getDomain_Last30Day,
  COMUN_DATE_THISYEAR: DateUtils.getDomain_ThisYear,
  COMUN_DATE_LASTYEAR: DateUtils.getDomain_LastYear,
  COMUN_DATE_LAST1YEAR: DateUtils.getDomain_Last365Day,
};

/** The two orders that most lists begin with. */
export const byDate = (field: string): ListOrderOption[] => [
  { value: 1, name: 'CRM_COMUN_MORERECENT', orderby: `${field} DESC` },
  { value: 2, name: 'CRM_COMUN_LESSRECENT', orderby: `${field} ASC` },
];

/** The days that most lists can be narrowed to, at two places among their filters. */
export const recentDays = [
  'COMUN_DATE_TODAY',
  'COMUN_DATE_LAST7DAY',
  'COMUN_DATE_THISMONTH',
  'COMUN_DATE_THISYEAR',
] as const;
export const furtherDays = [
  'COMUN_DATE_THISWEEK',
  'COMUN_DATE_LASTWEEK',
  'COMUN_DATE_LASTMONTH',
  'COMUN_DATE_LAST1MONTH',
  'COMUN_DATE_LASTYEAR',
  'COMUN_DATE_LAST1YEAR',
] as const;

/** Fields with a time, which the server stores in UTC; the others hold a plain day. */
const timeFields = ['create_date', 'date_order'];

/** The same days from midnight to midnight on the phone, in UTC. The server would count a bare day from midnight UTC. */
const toUtc = (range: DayRange): Domain =>
  range.map(([field, operator, day]) =>
    operator === '<=' ? [field, '<', DateUtils.toUtc(dayAfter(day))] : [field, operator, DateUtils.toUtc(day)],
  );

/** Filters of a list by the day in `field`, numbered from `value` on; they hold for today only. */
export const dateFilters = (
  value: number,
  field: string,
  ...names: (keyof typeof DATE_FILTERS)[]
): ListFilterOption[] =>
  names.map((name, index) => {
    const range = DATE_FILTERS[name](field);
    return { value: value + index, name, domain: timeFields.includes(field) ? toUtc(range) : range };
  });

/** Groups by a field, or by the month of "field:month"; `more` are further fields that the server sums up. */
export const groupBy = (value: number, name: string, parameter: string, ...more: string[]): ListGroupOption => ({
  value,
  name,
  parameter,
  fields: [...new Set([parameter.split(':')[0], ...more])],
});
