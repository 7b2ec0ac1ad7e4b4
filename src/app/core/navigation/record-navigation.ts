import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { environment } from '../../../environments/environment';
import { NavigationHistoryService } from './navigation-history-service';
import { PageNavController, toArea } from './page-nav-controller';

/** Keeps the way back: for as long as the caller lives, each page that has opened is remembered. */
export function recordNavigation(): void {
  const nav = inject(NavigationHistoryService);
  const router = inject(Router);
  const pages = inject(PageNavController);
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (!(event instanceof NavigationEnd)) return;
    const route = event.urlAfterRedirects;
    const { trigger, extras } = router.lastSuccessfulNavigation()!;
    if (route === environment.homeRoute) return nav.goHome();
    const { isReturning, isLeaving, isForward } = pages;
    if (isReturning && isLeaving && !isForward) nav.stepBack(route);
    // The browser's own buttons replace nothing, though the router says so.
    else if (extras.replaceUrl && trigger === 'imperative') nav.removeLast();
    // A tab brings along what lies on it, but not from where that was opened.
    if (isReturning && !isLeaving) nav.showAbove(route, (page) => toArea(page) === toArea(route));
    else if (isReturning) nav.showAbove(route);
    // The menu begins anew.
    else if (isLeaving) nav.showAbove(route, () => false);
    else nav.setDefaultHref(route);
  });
}
