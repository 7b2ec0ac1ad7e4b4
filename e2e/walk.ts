import { existsSync } from 'node:fs';
import { expect, Locator, Page, Request, test as base } from '@playwright/test';
import { startDemo } from '../demo/start-demo';
import { getMachineTime, shiftClock } from './clock';

export type Demo = Awaited<ReturnType<typeof startDemo>>;

/** Gives each walk its own demo server, whose responses it can change and whose requests it can read. */
export const test = base.extend<{ app: string; demo: Demo }>({
  app: ['dist/app', { option: true }],
  demo: async ({ app }, use, { titlePath: [file] }) => {
    if (!existsSync(app)) throw new Error(`${app} is missing. 'npm test -- e2e/${file}' builds it first.`);
    const demo = await startDemo({ port: 0, app });
    await use(demo);
    await demo.close();
  },
  browser: [
    async ({ browser }, use) => {
      // `playwright.config.ts` has shifted the clock of this process. This shifts the clock of the pages.
      const shift = Date.now() - getMachineTime();
      browser.on('context', (context) => context.addInitScript(shiftClock, shift));
      await use(browser);
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ demo }, use) => use(demo.address),
});

/** Starts the app, then opens a path with a navigation state, as a link on another page does. */
export async function openPage(page: Page, path: string, state: object = {}): Promise<void> {
  await page.goto('/');
  await page.waitForURL('/app/home');
  await followLink(page, path, state);
}

/** Opens a path from the current page. */
export async function followLink(page: Page, path: string, state: object = {}): Promise<void> {
  await page.evaluate(
    ([path, state]) => {
      history.pushState(state, '', path);
      dispatchEvent(new PopStateEvent('popstate', { state }));
    },
    [path, state] as const,
  );
}

export const press = (page: Page | Locator, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();

/** Fills in the login page. Each demo account has its name as password. */
export async function signIn(page: Page, login: string): Promise<void> {
  await page.getByLabel('Usuario').fill(login);
  await page.getByLabel('Contraseña', { exact: true }).fill(login);
  await press(page, 'INGRESAR');
}

/** Waits until no menu, dialog or loading overlay is open, as Back would only close it, then presses Back. */
export async function goBack(page: Page): Promise<void> {
  const above = '.show-menu, ion-loading, :is(ion-alert, ion-modal, ion-popover):not(.overlay-hidden)';
  await expect(page.locator(above)).toHaveCount(0);
  // Ionic starts to listen for Back a moment after the first page is drawn.
  await expect(async () => {
    // Add the listener before pressing Back. Otherwise it could miss the event, and Back would be pressed twice.
    const listener = await page.evaluateHandle(() => ({
      event: new Promise((resolve) => document.addEventListener('ionBackButton', resolve, { once: true })),
    }));
    await page.goBack();
    const isHeard = listener.evaluate(({ event }) => event.then(() => undefined));
    await Promise.race([isHeard, new Promise((_, reject) => setTimeout(reject, 10_000))]);
  }).toPass();
}

/** Turns a wheel of the date dialog to an option. */
export async function turnWheel(page: Page, name: string, option: string): Promise<void> {
  const wheel = page.getByRole('slider', { name, exact: true });
  const column = page.locator('ion-picker-column').filter({ has: wheel });
  // A real click would first scroll to the option, so that it could hit another one.
  await column.getByText(option, { exact: true }).locator('[role=button]').dispatchEvent('click');
  await expect(wheel).toHaveAttribute('aria-valuetext', new RegExp(option));
  // The wheel shows the option before it stops.
  await column.evaluate(async ({ shadowRoot }) => {
    const options = shadowRoot!.querySelector('.picker-opts')!;
    for (let top = NaN; top !== options.scrollTop;) {
      top = options.scrollTop;
      for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame);
    }
  });
}

/** Chooses an option in the alert of a button. Waits only until this alert has closed, as an error may follow at once. */
export async function chooseInAlert(page: Page, button: string, option: string): Promise<void> {
  await page.getByRole('button', { name: button }).click();
  const choice = page.getByRole('radio', { name: option, exact: true });
  await choice.click();
  await press(page, 'OK');
  await expect(choice).toHaveCount(0);
}

const openList = (page: Page) => page.locator('ion-modal.show-modal', { has: page.locator('[role=listbox]') });

/** Chooses in a list of a filter. A list for a single option closes by itself. */
export async function chooseInFilter(page: Page, field: RegExp, ...options: string[]): Promise<void> {
  await page.getByRole('button', { name: field }).click();
  for (const name of options) await page.getByRole('option', { name, exact: true }).click();
  if (options.length > 1) await press(openList(page), 'Cerrar');
  await expect(openList(page)).toHaveCount(0);
}

/** Chooses in a list of a form, if needed after a search. Most of these lists ask for an OK. */
export async function chooseInForm(form: Locator, label: string, option: string, search = ''): Promise<void> {
  const list = openList(form.page());
  await form.locator('ion-item', { hasText: label }).first().click();
  if (search) await list.getByRole('searchbox').fill(search);
  await list.getByRole('option', { name: option, exact: true }).click();
  if (await list.getByRole('button', { name: 'OK' }).count()) await press(list, 'OK');
  await expect(list).toHaveCount(0);
}

/** Waits for an alert with this text and closes it. */
export async function closeAlert(page: Page, text: string): Promise<void> {
  await expect(page.locator('ion-alert')).toContainText(text);
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

/** Lets the server handle the next request to this address, but drops the response. `asked` is a part of its body. */
export async function loseAnswer(page: Page, address: RegExp, asked = ''): Promise<void> {
  let isLost = false;
  await page.route(address, async (route) => {
    if (isLost || !(route.request().postData() ?? '').includes(asked)) return route.fallback();
    isLost = true;
    await route.fetch();
    await route.abort();
  });
}

/** Jumps to the end of a page. A mouse wheel would scroll on into entries that load meanwhile. */
export async function scrollToEnd(page: Locator): Promise<void> {
  const content = page.locator('ion-content');
  // A dialog has its entries before it is visible, and can't scroll yet.
  await expect(content).toBeVisible();
  await content.evaluate((content: HTMLIonContentElement) => content.scrollToBottom(0));
}

/** Returns what screen readers say from now on by themselves: all that is added to live regions. */
export async function listen(page: Page): Promise<() => Promise<string[]>> {
  const said = await page.evaluateHandle(() => {
    const texts: string[] = [];
    new MutationObserver((changes) => {
      const nodes = changes.flatMap(({ type, target, addedNodes }) =>
        type === 'childList' ? [...addedNodes] : target,
      );
      for (const element of new Set(nodes.map((node) => (node instanceof Element ? node : node.parentElement)))) {
        const region = element?.closest('[aria-live], [role=log]');
        if (region && region.ariaLive !== 'off') texts.push(element!.textContent.trim());
      }
    }).observe(document, { childList: true, characterData: true, subtree: true });
    return texts;
  });
  return () => said.jsonValue();
}

/** Waits for some frames, in which the page can react to the last event. */
export const settle = (page: Page) =>
  page.evaluate(async () => {
    for (let frame = 0; frame < 10; frame++) await new Promise(requestAnimationFrame);
  });

/** Releases a held response and waits until the page could use it. `asked` is a part of the request's URL or body. */
export async function arrive(page: Page, late: { release(): void }, asked: string): Promise<void> {
  const isIt = (request: Request) => `${request.url()} ${request.postData()}`.includes(asked);
  const ended = Promise.race([page.waitForEvent('requestfinished', isIt), page.waitForEvent('requestfailed', isIt)]);
  // A page that the response opens appears only once its code has loaded.
  const scripts: Promise<unknown>[] = [];
  const watch = (request: Request) => {
    if (request.resourceType() === 'script') scripts.push(request.response().then((script) => script?.finished()));
  };
  page.on('request', watch);
  late.release();
  await ended;
  do {
    await Promise.all(scripts.splice(0));
    await settle(page);
  } while (scripts.length);
  page.off('request', watch);
}

/** Stops the page's clock, so that the next steps take no time on a busy machine. `page.clock.runFor` moves it on. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.install();
  // Fails if the page gets there later than this time. The page's clock then stands still, so that the next try succeeds.
  await expect(() => page.clock.pauseAt(Date.now() + 1000)).toPass();
}

export { expect };
