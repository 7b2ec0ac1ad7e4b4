import { inject } from '@angular/core';
import { oneAtATime } from '../core/async/one-at-a-time';
import { timeSince } from '../core/async/time-since';
import { isDialogOpen } from '../core/dialogs/open-dialog';
import { PageRenewal } from '../core/navigation/page-renewal';
import { OdooService } from '../core/server/odoo-service';
import { isAnswered } from '../core/server/server-error';
import { waitToRetry } from '../core/server/wait-to-retry';

/** In milliseconds. */
const longBreak = 60 * 60 * 1000;

/** Reloads the visible page when the app returns after more than an hour in the background, such as a night. */
export function renewAfterBreak(): void {
  const odoo = inject(OdooService);
  const renewal = inject(PageRenewal);
  let hiddenAt = Date.now();

  const isReachable = () => odoo.getServerInfo().then(() => true, isAnswered);
  const renew = oneAtATime(async () => {
    do {
      // The phone may still be connecting. Until the server responds, the old data stay readable.
      for (let failures = 0; !(await isReachable()); failures++) await waitToRetry(failures);
      // While the user was busy, there may have been another break.
    } while (await waitWhileBusy());
    renewal.renew();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) hiddenAt = Date.now();
    else if (timeSince(hiddenAt) > longBreak) void renew();
  });
}

/** Resolves with whether it had to wait. */
async function waitWhileBusy(): Promise<boolean> {
  const hasWaited = isBusy();
  while (isBusy()) await new Promise((resolve) => setTimeout(resolve, 300));
  return hasWaited;
}

/**
 * A reload would close the loading overlay of a running save. Its own overlay would cover a dialog, or take the focus
 * from the field in which the user types.
 */
const isBusy = () =>
  isDialogOpen() ||
  !!document.querySelector('ion-loading, ion-menu.show-menu') ||
  !!document.activeElement?.matches(':read-write');
