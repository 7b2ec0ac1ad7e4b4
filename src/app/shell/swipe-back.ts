import { createGesture } from '@ionic/core/components';

const dialogs = '.dialog-coming, ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover';
const isDialog = ({ target }: Event) => !!(target as Element).closest(dialogs);

/** The back arrow of the page on show, if that has one. */
export function getBackArrow(): HTMLElement | undefined {
  const arrows = document.querySelectorAll<HTMLElement>('#main-content app-back-btn ion-button');
  return [...arrows].filter(({ offsetWidth }) => offsetWidth).at(-1);
}

/**
 * Stands before the menu's own swipe from the left edge: no menu opens behind a dialog, and on an iPhone the swipe leads
 * where the arrow back leads. The kit's own swipe back comes first, but is off where something may be written, and where
 * the page before isn't open.
 */
export function swipeBack(isIPhone: boolean): void {
  createGesture({
    el: document,
    gestureName: 'swipe-back',
    gesturePriority: 35,
    threshold: 10,
    canStart: ({ startX, event }) => startX <= 50 && (isDialog(event) || (isIPhone && !!getBackArrow())),
    onEnd: ({ deltaX, velocityX, event }) => {
      const isFar = velocityX >= 0 && (velocityX > 0.2 || deltaX > innerWidth / 2);
      if (isFar && !isDialog(event)) getBackArrow()?.click();
    },
  }).enable();
}
