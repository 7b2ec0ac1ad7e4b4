import { Values } from '../orm/types';

/** Sets flags: `flags('txn_style', 'family')` returns `{ txn_style_family: true }`. */
export const flags = (group: string, ...names: string[]): Values =>
  Object.fromEntries(names.map((name) => [`${group}_${name}`, true]));

/** Plausible numbers of likes, dislikes and views, the same at every start. */
export const popularity = (id: number): Values => {
  const likes = 12 + ((id * 37) % 180);
  return { likes, dislikes: (id * 5) % 11, views: likes * 9 + (id % 50) };
};

/** The id of an offer's first variant. Further variants have the next ids. */
export const variantOf = (offer: number): number => 1000 + offer * 10;

/** Rounds an amount like Odoo, whose result is not always the nearest number: 483.84 becomes 483.84000000000003. */
export const cents = (amount: number): number => Math.round(amount * 100) * 0.01;

/** Returns `count` entries from `start` on, continuing at the beginning, so that neighbouring records differ. */
export const take = <T>(list: T[], start: number, count: number): T[] =>
  Array.from({ length: Math.min(count, list.length) }, (_, step) => list[(start + step) % list.length]);

export const addDays = (day: string, days: number): string =>
  new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10);

/** The day in this computer's time zone. The Swedish format is "2026-12-28". */
const today = (): string => new Date().toLocaleDateString('sv');

/** A day relative to today, so that the data never gets outdated. */
export const daysFromNow = (days: number): string => addDays(today(), days);

/** A time relative to now, in the server's format. */
export const hoursFromNow = (hours: number): string =>
  new Date(Date.now() + hours * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');

/** Converts a name for URLs: "Irene Salvatierra" becomes "irene-salvatierra". */
export const slug = (name: string, joint = '-'): string =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, joint);

/** Escapes what users typed, so that it can't run as HTML. */
export const escape = (text: unknown): string =>
  String(text ?? '').replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
