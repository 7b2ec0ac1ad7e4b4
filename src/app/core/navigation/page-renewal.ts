import { inject, Injectable } from '@angular/core';

/** Reloads the open pages when their data have become outdated. */
@Injectable({ providedIn: 'root' })
export class PageRenewal {
  /** Counts how often the data of all open pages have become outdated. */
  count = 0;

  /** Reloads the visible page as if the user returned to it. The other pages reload when the user does return. */
  renew(): void {
    this.count++;
    const pages = [...document.querySelectorAll('ion-router-outlet > .ion-page')];
    const visible = pages.filter((page) => page.getClientRects().length).at(-1);
    visible?.dispatchEvent(new CustomEvent('ionViewWillEnter'));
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
