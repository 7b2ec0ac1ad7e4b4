import { Domain } from './types';
import { simplify } from './values';

export type Test<T> = (subject: T) => boolean;

/** Turns a domain into a test. "|", "&" and "!" apply to the next terms; the remaining terms are joined by "and". */
export function joinDomain<T>(domain: Domain, readLeaf: (leaf: unknown) => Test<T>): Test<T> {
  const terms: Test<T>[] = [];
  const next = (): Test<T> => {
    const term = terms.pop();
    if (!term) {
      throw new Error(`A term is missing in the domain ${JSON.stringify(domain)}`);
    }
    return term;
  };
  for (const term of [...domain].reverse()) {
    if (term === '!') {
      const only = next();
      terms.push((subject) => !only(subject));
    } else if (term === '|' || term === '&') {
      const [first, second] = [next(), next()];
      terms.push(
        term === '|' ? (subject) => first(subject) || second(subject) : (subject) => first(subject) && second(subject),
      );
    } else {
      terms.push(readLeaf(term));
    }
  }
  return (subject) => terms.every((test) => test(subject));
}

const opposites: Record<string, string> = { '!=': '=', 'not in': 'in', 'not like': 'like', 'not ilike': 'ilike' };

/** The operator without its "not", and whether it had one. */
export const positive = (operator: string): [operator: string, negated: boolean] =>
  operator in opposites ? [opposites[operator], true] : [operator, false];

/** The app sends ids as numbers or texts, and some flags as "True". */
const comparable = (value: unknown): string => String(value === 'True' ? true : (value ?? false));

function compare(holds: (value: never, wanted: never) => boolean, wanted: unknown): Test<unknown> {
  return (value) => value !== false && holds(value as never, wanted as never);
}

/** Tests one value; "=" and "in" both take a single value or a list. */
export function valueTest(operator: string, wanted: unknown): Test<unknown> {
  const text = String(wanted);
  switch (operator) {
    case '=':
    case 'in': {
      const list = [wanted].flat();
      const choices = new Set(list.map(comparable));
      // Flags are also compared with 0 and 1.
      return (value) => choices.has(comparable(value)) || (typeof value === 'boolean' && list.includes(Number(value)));
    }
    case '<':
      return compare((value, limit) => value < limit, wanted);
    case '<=':
      return compare((value, limit) => value <= limit, wanted);
    case '>':
      return compare((value, limit) => value > limit, wanted);
    case '>=':
      return compare((value, limit) => value >= limit, wanted);
    case 'like':
      return (value) => value !== false && String(value).includes(text);
    case 'ilike': {
      const small = simplify(text);
      return (value) => value !== false && simplify(String(value)).includes(small);
    }
    case '=ilike': {
      const escaped = text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
      const pattern = new RegExp(`^${escaped.replaceAll('%', '.*').replaceAll('_', '.')}$`, 'is');
      return (value) => value !== false && pattern.test(String(value));
    }
    default:
      throw new Error(`Unknown operator "${operator}"`);
  }
}
