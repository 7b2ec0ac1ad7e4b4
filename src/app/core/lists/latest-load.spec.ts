import { LatestLoad, overtaken } from './latest-load';

describe('LatestLoad', () => {
  it('drops the answer and the failure of every load but the newest, whose answer may be empty', async () => {
    const loads = new LatestLoad();
    const slow = loads.run(() => new Promise((resolve) => setTimeout(resolve, 5, 'old')));
    const failing = loads.run(() => Promise.reject(new Error('old')));
    const newest = loads.run(async () => undefined);
    expect(await Promise.all([slow, failing, newest])).toEqual([overtaken, overtaken, undefined]);
    await expect(loads.run(() => Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  });
});
