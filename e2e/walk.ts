import { expect, Locator, Page, Request, test as base } from '@playwright/test';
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

/** Starts the app and opens an address, as a link of another page would, with what that page hands over. */
export async function openPage(page: Page, path: string, state: object = {}): Promise<void> {
  await page.goto('/');
  await page.waitForURL('/app/home');
  await followLink(page, path, state);
}

/** Opens an address from the page on show. */
export async function followLink(page: Page, path: string, state: object = {}): Promise<void> {
  await page.evaluate(
    ([path, state]) => {
      history.pushState(state, '', path);
      dispatchEvent(new PopStateEvent('popstate', { state }));
    },
    [path, state] as const,
  );
}

/** The browser's Back. While the menu, a dialog or the loading picture lies over the page, it would close only that. */
export async function goBack(page: Page): Promise<void> {
  const above = '.show-menu, ion-loading, :is(ion-alert, ion-modal, ion-popover):not(.overlay-hidden)';
  await expect(page.locator(above)).toHaveCount(0);
  // The kit hears Back a moment after the first page is drawn.
  await expect(async () => {
    // Wait for the listener: Back could be heard before it is there, and would be pressed twice.
    const listener = await page.evaluateHandle(() => ({
      event: new Promise((resolve) => document.addEventListener('ionBackButton', resolve, { once: true })),
    }));
    await page.goBack();
    const isHeard = listener.evaluate(({ event }) => event.then(() => undefined));
    await Promise.race([isHeard, new Promise((_, reject) => setTimeout(reject, 10_000))]);
  }).toPass();
}

/** Turns a wheel of a date's dialog. */
export async function turnWheel(page: Page, name: string, option: string): Promise<void> {
  const wheel = page.getByRole('slider', { name, exact: true });
  // A wheel that still turns takes a tap for a stop.
  await expect(async () => {
    await page.locator('ion-picker-column').filter({ has: wheel }).getByText(option, { exact: true }).click();
    await expect(wheel).toHaveAttribute('aria-valuetext', new RegExp(option), { timeout: 3000 });
  }).toPass();
}

/** Closes an alert that tells this. */
export async function closeAlert(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toContainText(text);
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

/** The server does what it is asked for next at such an address, but nobody hears of it. */
export const loseAnswer = (page: Page, address: RegExp) =>
  page.route(address, (route) => route.fetch().then(() => route.abort()), { times: 1 });

/** Brings the end of a page into sight. A wheel would turn on into what comes there meanwhile. */
export const scrollToEnd = (page: Locator) =>
  page.locator('ion-content').evaluate((content: HTMLIonContentElement) => content.scrollToBottom(0));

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

export { expect };
