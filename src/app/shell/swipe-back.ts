import { inject } from '@angular/core';
import { createGesture } from '@ionic/core/components';
import { LoadingService } from '../core/dialogs/loading-service';
import { overlays } from '../core/dialogs/open-dialog';
import { MovingControls } from '../core/navigation/ignore-double-taps';
import { getBackArrow } from '../shared/headers/back-btn-component';

const isDialog = ({ target }: Event) => !!(target as Element).closest(`.dialog-coming, ${overlays}`);

/**
 * Handles swipes from the left edge before the side menu does: they don't open it behind a dialog, and on an iPhone
 * they act like the back arrow. Ionic's own swipe back has priority, but is disabled on forms and when the previous
 * page isn't open.
 */
export function swipeBack(isIPhone: boolean): void {
  const loading = inject(LoadingService);
  createGesture({
    el: document,
    gestureName: 'swipe-back',
    gesturePriority: 35,
    threshold: 10,
    canStart: ({ startX, event }) => startX <= 50 && (isDialog(event) || (isIPhone && !!getBackArrow())),
    onEnd: ({ deltaX, velocityX, event }) => {
      const isFar = velocityX >= 0 && (velocityX > 0.2 || deltaX > innerWidth / 2);
      if (isFar && (!isDialog(event) || (isIPhone && loading.isForPage))) getBackArrow()?.click();
    },
  }).enable();
}

/** Lets taps on the back arrow through the overlay of a page that loads, which they would only close. */
export function tapBackArrow(): void {
  const loading = inject(LoadingService);
  const pages = new MovingControls();
  const pass = (tap: MouseEvent) => {
    const arrow = (tap.target as Element).closest('ion-loading') && loading.isForPage && getBackArrow();
    if (!arrow) return;
    const { left, top, width, height } = arrow.getBoundingClientRect();
    if (Math.hypot(tap.x - left - width / 2, tap.y - top - height / 2) >= width / 2) return;
    // The second tap of a double tap would close the page below too, or its overlay.
    if (pages.haveJustMoved()) return tap.stopPropagation();
    pages.move();
    arrow.click();
  };
  // Before the overlay, which stops the event.
  document.addEventListener('click', pass, true);
}
