import { setTimeout } from 'node:timers/promises';
import { Values } from '../orm/types';
import { OdooFault } from './types';

/** A route, or on any route some parameters of a request, such as the `model` of a call, or a function that checks them. */
export type Match = string | RegExp | Values | ((params: Values) => boolean);

/** What happens to a response. A delayed response has the data from the time of its request. */
export interface Fault {
  /** How many responses are affected, 1 by default; Infinity for all until `release`. */
  times?: number;
  /** Milliseconds. */
  delay?: number;
  /** Holds the response until `release`. */
  hold?: boolean;
  /** Returned instead of running the handler. */
  answer?: unknown;
  /**
   * Fails without running the handler: with an error object, an HTML page of status 500 ("page") or 200 ("wi-fi", like
   * the login page of a hotel), or a connection that breaks off.
   */
  fail?: OdooFault | 'page' | 'wi-fi' | 'connection';
}

export interface PlannedFault extends Fault {
  match: Match;
  left: number;
  released: Promise<void>;
}

/** Lets tests delay, replace or fail the next responses. */
export class Faults {
  private planned: PlannedFault[] = [];

  /**
   * Plans a fault; of several that match a request, the oldest applies. `release` sends held responses and ends the fault,
   * except for a failure or an answer with a limited number: the request that it is meant for may still be on its way.
   */
  next(match: Match, fault: Fault): { release(): void } {
    let open = () => {};
    const released = new Promise<void>((resolve) => (open = resolve));
    const planned = { ...fault, match, left: fault.times ?? 1, released };
    this.planned.push(planned);
    return {
      release: () => {
        if (planned.left === Infinity || !('fail' in fault || 'answer' in fault)) planned.left = 0;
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

export function matches(match: Match, route: string, params: Values): boolean {
  if (typeof match === 'string') return trimmed(match) === trimmed(route);
  if (match instanceof RegExp) return match.test(route);
  if (typeof match === 'function') return match(params);
  const method = params['method'] ?? trimmed(route).split('/').at(-1);
  return Object.entries(match).every(([name, value]) => ({ ...params, method })[name] === value);
}

/** Waits until the fault lets the response go. */
export async function holdBack({ delay, hold, released }: PlannedFault): Promise<void> {
  if (delay) await setTimeout(delay, undefined, { ref: false });
  if (hold) await released;
}
