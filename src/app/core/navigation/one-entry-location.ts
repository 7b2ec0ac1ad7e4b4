import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';

interface EntryState {
  navigationId?: number;
}

/**
 * Keeps the app in one entry of the browser's history, above an empty entry. When the browser's Back leads to the empty
 * entry, the app returns to its own and handles the press like the phone's Back button.
 */
@Injectable({ providedIn: 'root' })
export class OneEntryLocation extends PathLocationStrategy {
  private isReturning = false;

  override pushState(...state: Parameters<PathLocationStrategy['replaceState']>): void {
    this.replaceState(...state);
  }

  /** The router calls this once, at the start. */
  override onPopState(follow: LocationChangeListener): void {
    this.addEntryBelow();
    super.onPopState((event) => {
      const state = event.state as EntryState | null;
      if (this.isReturning) {
        this.isReturning = false;
        document.dispatchEvent(new Event('backbutton'));
      } else if (event.type === 'popstate' && (!state || state.navigationId)) {
        // This is the empty entry. It has a `navigationId` if the router opened a page during an earlier return.
        this.isReturning = true;
        history.forward();
      } else {
        follow(event);
      }
    });
  }

  private addEntryBelow(): void {
    // After a reload the empty entry still exists.
    if (history.state) return;
    const { href } = location;
    // The address may hold the token of a reset mail, which must not stay in the history.
    history.replaceState(null, '', this.getBaseHref());
    history.pushState({}, '', href);
  }
}
