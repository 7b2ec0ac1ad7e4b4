import { createGesture } from '@ionic/core/components';

const dialogs = '.dialog-coming, ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover';
const isDialog = ({ target }: Event) => !!(target as Element).closest(dialogs);

function getArrow(): HTMLElement | undefined {
  const arrows = document.querySelectorAll<HTMLElement>('#main-content app-back-btn ion-button');
  return [...arrows].filter(({ offsetWidth }) => offsetWidth).at(-1);
}

/**
 * Stands before the menu's own swipe from the left edge: no menu opens behind a dialog, and on an iPhone the swipe leads
 * where the arrow back leads. The kit's swipe back, which comes first, knows only the pages of one area, and is off where
 * something may be written.
 */
export function swipeBack(isIPhone: boolean): void {
  createGesture({
    el: document,
    gestureName: 'swipe-back',
    gesturePriority: 35,
    threshold: 10,
    canStart: ({ startX, event }) => startX <= 50 && (isDialog(event) || (isIPhone && !!getArrow())),
    onEnd: ({ deltaX, velocityX, event }) => {
      const isFar = velocityX >= 0 && (velocityX > 0.2 || deltaX > innerWidth / 2);
      if (isFar && !isDialog(event)) getArrow()?.click();
    },
  }).enable();
}
