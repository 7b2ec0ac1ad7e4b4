import { setTimeout } from 'node:timers/promises';
import { Values } from '../orm/types';
import { OdooFault } from './types';

/** A route as it is asked for, or some of a request's values, such as a call's `model`, whichever route it takes. */
export type Match = string | RegExp | Values;

/** What happens to an answer. Late ones were made in time: a late answer tells what was true when it was asked for. */
export interface Fault {
  /** How many answers it meets, one unless said; Infinity for all until `release`. */
  times?: number;
  /** Milliseconds. */
  delay?: number;
  /** Keeps the answer back until `release`. */
  hold?: boolean;
  /** Answers this in place of the handler. */
  answer?: unknown;
  /** Nothing is done: an error object comes, a page with HTTP 500 or, as from a hotel's Wi-Fi, 200, or only a part. */
  fail?: OdooFault | 'page' | 'wi-fi' | 'connection';
}

export interface PlannedFault extends Fault {
  match: Match;
  left: number;
  released: Promise<void>;
}

/** Lets tests spoil the next answers. */
export class Faults {
  private planned: PlannedFault[] = [];

  /** The fault planned first meets the first answer that it matches. `release` lets held answers go and ends it. */
  next(match: Match, fault: Fault): { release(): void } {
    let open = () => {};
    const released = new Promise<void>((resolve) => (open = resolve));
    const planned = { ...fault, match, left: fault.times ?? 1, released };
    this.planned.push(planned);
    return {
      release: () => {
        planned.left = 0;
        open();
      },
    };
  }

  take(route: string, params: Values): PlannedFault | undefined {
    this.planned = this.planned.filter(({ left }) => left > 0);
    const fault = this.planned.find(({ match }) => matches(match, route, params));
    if (fault) fault.left--;
    return fault;
  }
}

const trimmed = (route: string): string => route.replace(/\/$/, '');

function matches(match: Match, route: string, params: Values): boolean {
  if (typeof match === 'string') return trimmed(match) === trimmed(route);
  if (match instanceof RegExp) return match.test(route);
  const method = params['method'] ?? trimmed(route).split('/').at(-1);
  return Object.entries(match).every(([name, value]) => ({ ...params, method })[name] === value);
}

/** Waits as long as the fault wants its answer to be late. */
export async function holdBack({ delay, hold, released }: PlannedFault): Promise<void> {
  if (delay) await setTimeout(delay, undefined, { ref: false });
  if (hold) await released;
}
