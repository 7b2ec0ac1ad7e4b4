/** Shifts the clock of this process, or of a page, by some milliseconds. It goes on as usual. */
export function shiftClock(shift: number): void {
  const machine = Date;
  const now = () => machine.now() + shift;
  globalThis.Date = new Proxy(machine, {
    construct: (target, values, type) => Reflect.construct(target, values.length ? values : [now()], type),
    get: (target, key) => (key === 'now' ? now : Reflect.get(target, key)),
  });
}

/** The time of the computer, which `shiftClock` leaves as it is. */
export const getMachineTime = () => performance.timeOrigin + performance.now();
