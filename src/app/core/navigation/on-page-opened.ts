import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { PageNavController } from './page-nav-controller';

/**
 * Runs a page's opening step with the state of the navigation that opens it: when the page is created, and whenever
 * its address is opened again while the tabs still keep it. A step back or a change of the tab runs nothing.
 */
export function onPageOpened<State>(open: (state: State | undefined) => void): void {
  const router = inject(Router);
  const navController = inject(PageNavController);
  const { finalUrl, extras } = router.currentNavigation()!;
  const address = withoutQuery(String(finalUrl));
  open(extras.state as State | undefined);

  let isNew = true;
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (!(event instanceof NavigationEnd)) return;
    const isReopened = !isNew && !navController.isReturning && withoutQuery(event.urlAfterRedirects) === address;
    isNew = false;
    if (isReopened) open(router.lastSuccessfulNavigation()?.extras.state as State | undefined);
  });
}

const withoutQuery = (url: string) => url.split(/[?#]/)[0];
