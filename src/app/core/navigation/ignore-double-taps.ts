/** Not every phone reports which tap is the second one, so milliseconds and pixels between two taps decide too. */
const doubleTap = { time: 400, distance: 40 };

/**
 * Ignores the second tap of a double tap if the first one has opened a page or dialog, whose controls it would hit. Also
 * on a tab, where it would close the page that the first one has shown.
 */
export function ignoreDoubleTaps(): void {
  let first: Element | null | undefined;
  let lastTab: Element | null;
  let last = { timeStamp: -doubleTap.time, x: 0, y: 0 };
  const isRepeated = ({ detail, pointerType, timeStamp, x, y }: PointerEvent) =>
    detail > 1 ||
    (pointerType !== 'mouse' &&
      timeStamp - last.timeStamp < doubleTap.time &&
      Math.hypot(x - last.x, y - last.y) < doubleTap.distance);

  const checkTap = (tap: PointerEvent) => {
    // Clicks by keyboard or script.
    if (!tap.detail) return;
    const target = tap.target as Element;
    // During a page transition the outlet receives the tap, not a page.
    const page = target.matches('ion-router-outlet') ? undefined : target.closest('.ion-page');
    const isSecond = isRepeated(tap);
    first = isSecond ? (first ?? page) : page;
    last = tap;
    const tab = target.closest('ion-tab-button');
    const isSameTab = !!tab && tab === lastTab;
    lastTab = tab;
    if (page === first && !(isSecond && isSameTab)) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  document.addEventListener('click', checkTap, true);
}

/** For controls that move after a tap. The second tap of a double tap would hit the one that is there by then. */
export class MovingControls {
  private movedAt = -Infinity;

  /** Call it when the controls move. */
  move(): void {
    this.movedAt = performance.now();
  }

  /** Whether a tap may belong to the one that has moved the controls. */
  haveJustMoved(): boolean {
    return performance.now() - this.movedAt < doubleTap.time;
  }
}
