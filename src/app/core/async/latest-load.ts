import { DestroyRef, inject, signal } from '@angular/core';
import { logMistake } from '../dialogs/user-text';

/** The result of a load that a newer one has replaced. */
export const overtaken = Symbol('overtaken');

/** Makes sure that a list or view only uses the result of its newest load, and knows the state of that load. */
export class LatestLoad {
  private newest = 0;
  readonly isRunning = signal(false);
  readonly hasFailed = signal(false);

  /**
   * Runs `load`, and `show` with the result. An error in either of them is a failed load. Resolves with `overtaken`, even
   * if `load` fails, when a newer load has started meanwhile.
   */
  async run<T>(load: () => Promise<T>, show?: (answer: T) => void): Promise<T | typeof overtaken> {
    const mine = ++this.newest;
    this.isRunning.set(true);
    this.hasFailed.set(false);
    try {
      const answer = await load();
      if (mine !== this.newest) return overtaken;
      show?.(answer);
      return answer;
    } catch (error) {
      logMistake(error);
      if (mine !== this.newest) return overtaken;
      this.hasFailed.set(true);
      throw error;
    } finally {
      if (mine === this.newest) this.isRunning.set(false);
    }
  }

  /** Ignores the result of a load that is still running, and forgets that the last one has failed. */
  drop(): void {
    this.newest++;
    this.isRunning.set(false);
    this.hasFailed.set(false);
  }
}

/**
 * The load of a page, which ignores a response after the page has closed: it would close the loading overlay of the
 * visible page, or cover that page with an error.
 */
export function loadOfPage(): LatestLoad {
  const load = new LatestLoad();
  inject(DestroyRef).onDestroy(() => load.drop());
  return load;
}
