/*
 * Checks overlapping loads, then a failing one on its own.
 */
import { LatestLoad, overtaken } from './latest-load';

describe('LatestLoad', () => {
  it('ignores result and failure of all loads but the newest, even if that resolves with undefined', async () => {
    const loads = new LatestLoad();
    // Still running when the other two start, so its late "old" must be dropped.
    const slow = loads.run(() => new Promise((resolve) => setTimeout(resolve, 5, 'old')));
    const failing = loads.run(() => Promise.reject(new Error('old')));
    const newest = loads.run(async () => undefined);
    expect(await Promise.all([slow, failing, newest])).toEqual([overtaken, overtaken, undefined]);
    // Nothing newer has started, so the caller gets the error.
    await expect(loads.run(() => Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  });
});
