import dayjs from 'dayjs';
import 'dayjs/locale/es';
import relativeTime from 'dayjs/plugin/relativeTime';
import utc from 'dayjs/plugin/utc';

dayjs.extend(relativeTime);
dayjs.extend(utc);

/** Applies to dates created from now on. */
export function setDateLanguage(lang: 'es' | 'en'): void {
  dayjs.locale(lang);
}

export { dayjs };

/** The server sends false for an empty date. */
export type DateText = string | false | null | undefined;

/** The current day in the phone's time zone, "YYYY-MM-DD". */
export const today = (): string => dayjs().format('YYYY-MM-DD');

/**
 * The phone's date and time, marked as UTC. Times at a place, such as those of a rental car, are shown and sent without
 * a conversion between time zones.
 */
export const placeTimeNow = (): dayjs.Dayjs => dayjs().utc(true);

/** Such as "2 hours ago". Never in the future, even if the phone's clock is slow. */
export const timeAgo = (time: dayjs.ConfigType): string => dayjs(Math.min(+dayjs(time), Date.now())).fromNow();

/** A chosen day counts until it has passed. After that, or without a chosen day, returns the current day. */
export const todayOrLater = (day = ''): string => (day > today() ? day : today());

export const dayAfter = (day: string): string => dayjs.utc(day).add(1, 'day').format('YYYY-MM-DD');

/** The range of years in date pickers. */
export const firstYear = 1970;
export const lastYear = 2070;
