import { Values } from '../orm/types';

/** Marks that are on, such as `flags('txn_style', 'family', 'friends')`. */
export const flags = (group: string, ...names: string[]): Values =>
  Object.fromEntries(names.map((name) => [`${group}_${name}`, true]));

/** Plausible counts that are the same at every start. */
export const popularity = (id: number): Values => {
  const likes = 12 + ((id * 37) % 180);
  return { likes, dislikes: (id * 5) % 11, views: likes * 9 + (id % 50) };
};

/** The id under which an offer is sold; what else there is of it follows. */
export const variantOf = (offer: number): number => 1000 + offer * 10;

/** The members from `start` on, going round at the end: so that neighbours in a table do not all look the same. */
export const take = <T>(list: T[], start: number, count: number): T[] =>
  Array.from({ length: Math.min(count, list.length) }, (_, step) => list[(start + step) % list.length]);

export const addDays = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10);

/** A day counted from today, so that the offers never grow old. */
export const daysFromNow = (days: number): string => addDays(new Date().toISOString(), days);

/** A moment counted from now, as the server writes it. */
export const hoursFromNow = (hours: number): string =>
  new Date(Date.now() + hours * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');

/** A name as addresses carry it: "Irene Salvatierra" becomes "irene-salvatierra". */
export const slug = (name: string, joint = '-'): string =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, joint);
