import { signal } from '@angular/core';

const changes = signal(0);

/** To be called after a record has changed in place: whoever shows its `latest` draws it anew. */
export const redraw = (): void => changes.update((count) => count + 1);

/** The record itself. */
export function latest<T>(record: T): T {
  changes();
  return record;
}
