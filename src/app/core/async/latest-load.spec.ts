/*
 * Starts loads that overlap and checks that only the newest one decides the result and the state.
 */
import { LatestLoad, overtaken } from './latest-load';

describe('LatestLoad', () => {
  it('ignores result and failure of all loads but the newest, even if that resolves with undefined', async () => {
    const loads = new LatestLoad();
    // Its answer arrives after the two later loads have started, so it comes too late.
    const slow = loads.run(() => new Promise((resolve) => setTimeout(resolve, 5, 'old')));
    const failing = loads.run(() => Promise.reject(new Error('old')));
    // Undefined is a valid answer here, which is why `overtaken` is a symbol of its own.
    const newest = loads.run(async () => undefined);
    expect(await Promise.all([slow, failing, newest])).toEqual([overtaken, overtaken, undefined]);
    await expect(loads.run(() => Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  });

  it('tells whether the newest load is running or has failed, whatever becomes of older ones', async () => {
    const loads = new LatestLoad();
    const state = () => [loads.isRunning() && 'running', loads.hasFailed() && 'failed'].filter(Boolean).join();
    const older = loads.run(() => Promise.reject('old'));
    // Never settles, so the state must remain "running" after the older load has failed.
    void loads.run(() => new Promise(() => undefined));
    await older;
    expect(state()).toBe('running');

    // The answer has no `items`, so the load succeeds but `show` throws, which must count as a
    // failure too.
    const read = async () => ({}) as { items: string[] };
    await expect(loads.run(read, ({ items }) => items.concat())).rejects.toThrow(TypeError);
    expect(state()).toBe('failed');

    const late = loads.run(async () => 'late');
    expect(state()).toBe('running');
    loads.drop();
    expect([await late, state()]).toEqual([overtaken, '']);
  });
});
