import { inject, Injectable } from '@angular/core';
import { PageNavController } from './page-nav-controller';

/** Reloads the open pages when their data have become outdated. */
@Injectable({ providedIn: 'root' })
export class PageRenewal {
  /** Counts how often the data of all open pages have become outdated. */
  count = 0;
  private readonly navController = inject(PageNavController);

  /** Reloads the current page as if the user returned to it. The other pages reload when the user does return. */
  renew(): void {
    this.count++;
    this.navController.currentPage?.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  }
}

/**
 * For pages that don't load at each visit: returns a function that tells whether the data have become outdated since its
 * last call.
 */
export function injectOutdatedCheck(): () => boolean {
  const renewal = inject(PageRenewal);
  let seen = renewal.count;
  return () => {
    const isOutdated = seen !== renewal.count;
    seen = renewal.count;
    return isOutdated;
  };
}
