import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { isDialogComing } from '../dialogs/open-dialog';
import { NavigationHistoryService } from './navigation-history-service';
import { toPage } from './page-nav-controller';

/** Higher than that of Ionic's overlays, of which Back closes the uppermost. */
const aboveOverlays = 101;

/**
 * Runs `goBack` when the user presses the phone's or the browser's Back. First, Back closes dialogs and the menu, and
 * stops the opening of a page. It does nothing during a save.
 */
export function onBack(goBack: () => void): void {
  const loading = inject(LoadingService);
  const nav = inject(NavigationHistoryService);
  const router = inject(Router);
  const { backButton } = inject(Platform);

  /** Whether the user has just chosen the page. The app itself opens others, such as after a payment or a logout. */
  const isChosen = (page: string) =>
    ['open', 'tab', 'tabStart'].includes(nav.navigationKind) &&
    page !== environment.homeRoute &&
    [page, router.url].every((url) => url.startsWith('/app/'));

  const handle = async () => {
    if (isDialogComing()) {
      // It would stay open above another page.
      while (isDialogComing()) await new Promise((resolve) => setTimeout(resolve, 10));
      return void document.dispatchEvent(new Event('backbutton'));
    }
    if (loading.isLocked) return;
    const opening = router.currentNavigation();
    if (opening && isChosen(toPage(`${opening.extractedUrl}`))) opening.abort();
    else goBack();
  };
  // Ionic's own handler has priority 0 too. The handler registered last wins, and the other one doesn't run.
  backButton.subscribeWithPriority(0, () => void handle());
  backButton.subscribeWithPriority(aboveOverlays, (next) => (loading.isForPage ? void handle() : next()));
}
