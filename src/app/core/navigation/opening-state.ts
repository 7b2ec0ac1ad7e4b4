import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * The state of the navigation that opens a page. Call it in the page's constructor: each opening creates a new page,
 * whereas Back and the tabs show the existing one.
 */
export function injectOpeningState<State>(): State | undefined {
  return inject(Router).currentNavigation()?.extras.state as State | undefined;
}
