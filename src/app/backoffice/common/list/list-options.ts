import { DateUtils, DayDomain } from '../../../core/language/date-utils';
import { dayAfter } from '../../../core/language/dates';
import { Domain } from '../../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../../shared/toolbars/list-toolbar-component';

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

/** The first two orders of most lists. */
export const byDate = (field: string): ListOrderOption[] => [
  { name: 'CRM_COMUN_MORERECENT', orderby: `${field} DESC` },
  { name: 'CRM_COMUN_LESSRECENT', orderby: `${field} ASC` },
];

// The date filters of most lists, in two parts because other filters may come between them.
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

/** Fields with a time, which the server stores in UTC. Other date fields hold a day without a time. */
const timeFields = ['create_date', 'date_order'];

/** Converts a range of local days to UTC times. The server would treat a day without a time as midnight UTC. */
const toUtc = (range: DayDomain): Domain =>
  range.map(([field, operator, day]) =>
    operator === '<=' ? [field, '<', DateUtils.toUtc(dayAfter(day))] : [field, operator, DateUtils.toUtc(day)],
  );

/** Filters by the date in `field`. Their ranges depend on the current day. */
export const dateFilters = (field: string, ...names: (keyof typeof DATE_FILTERS)[]): ListFilterOption[] =>
  names.map((name) => {
    const range = DATE_FILTERS[name](field);
    return { name, domain: timeFields.includes(field) ? toUtc(range) : range };
  });

/** Groups by a field, or by month with "field:month". `more` are further fields that the server sums up. */
export const groupBy = (name: string, parameter: string, ...more: string[]): ListGroupOption => ({
  name,
  parameter,
  fields: [...new Set([parameter.split(':')[0], ...more])],
});
