import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * What the navigation that opens a page brings along: for the page's constructor. A page that is opened again is built
 * anew, whereas Back and the tabs show it as it was left.
 */
export function injectOpeningState<State>(): State | undefined {
  return inject(Router).currentNavigation()?.extras.state as State | undefined;
}
