import { DateUtils } from './date-utils';

/** The date filters of the lists: what each is called and its domain for a field, to be built anew for each load. */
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
