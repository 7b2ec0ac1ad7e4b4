/** In milliseconds and pixels, as not every phone tells which tap is the second of a double tap. */
const near = { time: 400, place: 40 };

/** A further tap belongs to the first one: it does nothing on a page or dialog that has come in the same place since. */
export function holdDoubleTaps(): void {
  let first: Element | null | undefined;
  let last = { timeStamp: -near.time, x: 0, y: 0 };
  const isFurther = ({ detail, pointerType, timeStamp, x, y }: PointerEvent) =>
    detail > 1 ||
    (pointerType !== 'mouse' &&
      timeStamp - last.timeStamp < near.time &&
      Math.hypot(x - last.x, y - last.y) < near.place);

  const hold = (tap: PointerEvent) => {
    // Keys and scripts press too.
    if (!tap.detail) return;
    const target = tap.target as Element;
    // While one page gives way to another, neither is met.
    const page = target.matches('ion-router-outlet') ? undefined : target.closest('.ion-page');
    first = isFurther(tap) ? (first ?? page) : page;
    last = tap;
    if (page === first) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  document.addEventListener('click', hold, true);
}
