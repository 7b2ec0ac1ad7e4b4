import { Page, Request, test as base } from '@playwright/test';
import { startDemo } from '../demo/start-demo';

export type Demo = Awaited<ReturnType<typeof startDemo>>;

/** Each walk has a demo server of its own, whose answers it can change and whose requests it can read. */
export const test = base.extend<{ app: string; demo: Demo }>({
  app: ['dist/app', { option: true }],
  demo: async ({ app }, use) => {
    const demo = await startDemo({ port: 0, app });
    await use(demo);
    await demo.close();
  },
  baseURL: async ({ demo }, use) => use(demo.address),
});

/** Gives the page time to act on what has just happened: some frames, however long they take. */
export const settle = (page: Page) =>
  page.evaluate(async () => {
    for (let frame = 0; frame < 10; frame++) await new Promise(requestAnimationFrame);
  });

/** Lets a late answer go, and waits until the page has had its chance to use it. `asked` is part of what was asked. */
export async function arrive(page: Page, late: { release(): void }, asked: string): Promise<void> {
  const isIt = (request: Request) => `${request.url()} ${request.postData()}`.includes(asked);
  const ended = Promise.race([page.waitForEvent('requestfinished', isIt), page.waitForEvent('requestfailed', isIt)]);
  late.release();
  await ended;
  await settle(page);
}

/** From now on time passes in the page only by `page.clock.runFor`: who is quick stays so on a busy machine. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 1000);
}

export { expect } from '@playwright/test';
