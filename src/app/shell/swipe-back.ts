import { createGesture } from '@ionic/core/components';

/**
 * On an iPhone a swipe from the left edge leads where the arrow back leads. The kit's own one, which comes first, knows
 * only the pages of one area, and is off where something may be written; the menu's, which comes last, begins there too.
 */
export function swipeBack(): void {
  const getArrow = () => {
    const arrows = document.querySelectorAll<HTMLElement>('#main-content app-back-btn ion-button');
    return [...arrows].filter(({ offsetWidth }) => offsetWidth).at(-1);
  };
  createGesture({
    el: document.querySelector('#main-content')!,
    gestureName: 'swipe-back',
    gesturePriority: 35,
    threshold: 10,
    canStart: ({ startX }) => startX <= 50 && !!getArrow(),
    onEnd: ({ deltaX, velocityX }) => {
      if (velocityX >= 0 && (velocityX > 0.2 || deltaX > innerWidth / 2)) getArrow()?.click();
    },
  }).enable();
}
