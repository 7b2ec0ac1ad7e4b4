import { Field, Row } from './types';

/** Completes a plain day, and an hour of one digit as in "2024-05-14 6:00:00". */
function dateTime(text: string, ending = '00:00:00'): string {
  const [day, time = ending] = text.split(/[ T]/);
  return `${day} ${time.slice(0, 8).padStart(8, '0')}`;
}

/** Converts a value to the form in which records store it. */
export function toStored(field: Field | undefined, value: unknown): unknown {
  if (field?.type === 'number') return Number(value) || 0;
  if (value === null || value === undefined || value === false) return false;
  if (field?.type === 'many2one') return [value].flat()[0];
  if (field?.type === 'date') return String(value).slice(0, 10);
  if (field?.type === 'datetime') return dateTime(String(value));
  return value;
}

/** Converts a value of a domain to the stored form. A plain day covers the whole day. */
export function toWanted(field: Field | undefined, operator: string, value: unknown): unknown {
  if (typeof value !== 'string') return value;
  if (field?.type === 'date') return value.slice(0, 10);
  if (field?.type === 'datetime') return dateTime(value, ['<=', '>'].includes(operator) ? '23:59:59' : '00:00:00');
  return value;
}

/** Removes accents and capitals, which sorting and searching ignore. */
export function simplify(text: string): string {
  const small = text.toLowerCase();
  return /[^ -~]/.test(small) ? small.normalize('NFD').replace(/\p{M}/gu, '') : small;
}

const sortKey = (value: unknown): unknown => (typeof value === 'string' ? simplify(value) : value);

/** Like PostgreSQL, takes unset values (false) for the highest, except in boolean fields. */
function compareKeys(first: unknown, second: unknown, direction: number): number {
  if (first === second) return 0;
  if (first === false && second !== true) return direction;
  if (second === false && first !== true) return -direction;
  return (first as never) < (second as never) ? -direction : direction;
}

/** Sorts by an order clause such as "zone_id, name DESC". */
export function sortRows(rows: Row[], order: string, reader: (field: string) => (row: Row) => unknown): Row[] {
  const terms = order
    .split(',')
    .map((term) => term.trim().split(/\s+/))
    .filter(([field]) => field)
    .map(([field, way]) => ({ valueOf: reader(field), direction: /^desc$/i.test(way) ? -1 : 1 }));
  return rows
    .map((row) => ({ row, keys: terms.map(({ valueOf }) => sortKey(valueOf(row))) }))
    .sort((a, b) => {
      let result = 0;
      for (let index = 0; !result && index < terms.length; index++) {
        result = compareKeys(a.keys[index], b.keys[index], terms[index].direction);
      }
      return result;
    })
    .map(({ row }) => row);
}
