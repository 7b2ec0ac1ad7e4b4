import { dayjs } from '../../core/language/dates';

/** The phone's day at this moment, "YYYY-MM-DD". */
export const today = (): string => dayjs().format('YYYY-MM-DD');
