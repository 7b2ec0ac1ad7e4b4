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
    // Also for the other listeners of the document.
    tap.stopImmediatePropagation();
  };
  document.addEventListener('click', checkTap, true);
}

/** The event's own time: a slow phone handles a tap late. The time of now if controls move without a tap. */
const getTapTime = (): number => window.event?.timeStamp ?? performance.now();

/** For controls that move after a tap. The next taps of a double or triple tap would hit those that are there by then. */
export class MovingControls {
  private lastTap = -Infinity;

  /** Call it when the controls move. */
  move(): void {
    // A busy phone handles a tap late. Until then, people tap again.
    this.lastTap = Math.max(getTapTime(), performance.now());
  }

  /** Whether the current tap may belong to the one that has moved the controls. */
  haveJustMoved(): boolean {
    const tap = getTapTime();
    const isRepeated = tap - this.lastTap < doubleTap.time;
    // Another tap may follow.
    if (isRepeated) this.lastTap = Math.max(this.lastTap, tap);
    return isRepeated;
  }
}
