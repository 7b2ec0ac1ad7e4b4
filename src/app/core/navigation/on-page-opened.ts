import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationExtras, Router } from '@angular/router';
import { NavigationHistoryService } from './navigation-history-service';
import { PageNavController } from './page-nav-controller';

/**
 * Runs a page's opening step with the state of the navigation that opens it: when the page is created, and whenever
 * its address is opened again while the tabs still keep it. A step back or a change of the tab runs nothing, unless the
 * page has gone: then it begins with what it was last opened with. A form in which something is written goes on with
 * that, however one comes there, until it is given up.
 */
export function onPageOpened<State>(open: (state: State | undefined) => void): void {
  const router = inject(Router);
  const navController = inject(PageNavController);
  const { states } = inject(NavigationHistoryService);
  const { finalUrl, extras } = router.currentNavigation()!;
  const address = withoutQuery(String(finalUrl));
  const start = (opening: NavigationExtras) => {
    const state = opening.state ?? (navController.isReturning ? states.get(address) : undefined);
    states.set(address, state);
    open(state as State | undefined);
  };
  start(extras);

  let isNew = true;
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (!(event instanceof NavigationEnd)) return;
    const isReopened = !isNew && navController.isOpening && withoutQuery(event.urlAfterRedirects) === address;
    isNew = false;
    if (isReopened) start(router.lastSuccessfulNavigation()!.extras);
  });
}

const withoutQuery = (url: string) => url.split(/[?#]/)[0];
