/** Wraps an action so that a call while an earlier one is still running only waits for that one. */
export function oneAtATime<Args extends unknown[]>(
  action: (...args: Args) => Promise<void>,
): (...args: Args) => Promise<void> {
  let running: Promise<void> | undefined;
  return (...args) => (running ??= action(...args).finally(() => (running = undefined)));
}
