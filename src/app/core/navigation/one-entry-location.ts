import { LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';

interface EntryState {
  navigationId?: number;
}

/**
 * Keeps the whole app in one entry of the browser's history, with an empty one below it. When the browser's Back leads
 * to that, the app returns to its own entry and does what the phone's Back button does.
 */
@Injectable({ providedIn: 'root' })
export class OneEntryLocation extends PathLocationStrategy {
  private isReturning = false;

  override pushState(...state: Parameters<PathLocationStrategy['replaceState']>): void {
    this.replaceState(...state);
  }

  /** Called once, at the start. */
  override onPopState(follow: LocationChangeListener): void {
    this.addEntryBelow();
    super.onPopState((event) => {
      const state = event.state as EntryState | null;
      if (this.isReturning) {
        this.isReturning = false;
        document.dispatchEvent(new Event('backbutton'));
      } else if (event.type === 'popstate' && (!state || state.navigationId)) {
        this.isReturning = true;
        history.forward();
      } else {
        follow(event);
      }
    });
  }

  private addEntryBelow(): void {
    // After a reload the entry is still there.
    if (history.state) return;
    const { href } = location;
    // The address may hold the token of a reset mail, which must not stay in the history.
    history.replaceState(null, '', this.getBaseHref());
    history.pushState({}, '', href);
  }
}
