import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationExtras, Router } from '@angular/router';
import { environment } from '../../../environments/environment';
import { NavigationHistoryService } from './navigation-history-service';
import { PageNavController } from './page-nav-controller';

/**
 * Runs a page's opening step with the state of the navigation that opens it: when the page is created, and whenever
 * its address is opened again while the tabs still keep it. A step back or a change of the tab runs nothing, unless the
 * page has gone: then it begins with what it was last opened with, and with what `leave` has told when it was left. A
 * form in which something is written goes on with that, however one comes there, until it is given up.
 */
export function onPageOpened<State, Left = never>(
  open: (state?: State, left?: Left) => void,
  leave?: () => Left | undefined,
): void {
  const router = inject(Router);
  const navController = inject(PageNavController);
  const { states, left } = inject(NavigationHistoryService);
  const { finalUrl, extras } = router.currentNavigation()!;
  const address = withoutQuery(String(finalUrl));
  const start = (opening: NavigationExtras) => {
    const { isReturning } = navController;
    const state = opening.state ?? (isReturning ? states.get(address) : undefined);
    states.set(address, state);
    open(state as State | undefined, isReturning ? (left.get(address) as Left | undefined) : undefined);
  };
  start(extras);

  let isNew = true;
  let isOnShow = true;
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (!(event instanceof NavigationEnd)) return;
    const url = withoutQuery(event.urlAfterRedirects);
    const wasOnShow = isOnShow;
    isOnShow = url === address;
    // The next one to sign in may be somebody else.
    if (leave && wasOnShow && !isOnShow && url !== environment.loginRoute) left.set(address, leave());
    const isReopened = !isNew && navController.isOpening && isOnShow;
    isNew = false;
    if (isReopened) start(router.lastSuccessfulNavigation()!.extras);
  });
}

const withoutQuery = (url: string) => url.split(/[?#]/)[0];
