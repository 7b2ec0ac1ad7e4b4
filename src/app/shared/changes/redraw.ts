import { signal } from '@angular/core';

const changes = signal(0);

/** Call it after changing a record in place: everything that reads records with `trackRedraws` is drawn again. */
export const redraw = (): void => changes.update((count) => count + 1);

/** Returns the same record, and runs the calling template or `computed` again after each `redraw`. */
export function trackRedraws<T>(record: T): T {
  changes();
  return record;
}
