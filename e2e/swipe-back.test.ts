import { devices, Page } from '@playwright/test';
import { postMessage } from '../demo/data/post-message';
import { playPhone } from './phone';
import { staySignedIn } from './stay-signed-in';
import { expect, followLink, goBack, openPage, settle, test } from './walk';

test.use({ userAgent: devices['iPhone 14'].userAgent });

async function swipe(page: Page): Promise<void> {
  // A swipe does nothing while pages are still moving.
  await expect(page.locator('ion-menu')).toHaveCount(1);
  await expect(page.locator('ion-tabs ion-router-outlet > .ion-page:not(.ion-page-hidden)')).toHaveCount(1);
  await page.mouse.move(5, 400);
  await page.mouse.down();
  await page.mouse.move(350, 400, { steps: 10 });
  // The page below appears when Ionic has loaded the animation. Before that, the swipe would be broken off.
  await expect(page.locator('.ion-page-invisible')).toHaveCount(0);
  await page.mouse.up();
}

/** Taps twice on the back arrow. The page gets the times of the finger, however busy the machine is. */
async function doubleTapArrow(page: Page): Promise<void> {
  const { x, y, width, height } = (await page.locator('app-lead-view app-back-btn ion-button').boundingBox())!;
  const tap = (timeStamp: number) =>
    page.evaluate(
      ({ clientX, clientY, timeStamp }) => {
        const click = { bubbles: true, cancelable: true, composed: true, detail: 1, pointerType: 'touch' };
        const event = new PointerEvent('click', { ...click, clientX, clientY });
        Object.defineProperty(event, 'timeStamp', { value: timeStamp });
        document.elementFromPoint(clientX, clientY)!.dispatchEvent(event);
      },
      { clientX: x + width / 2, clientY: y + height / 2, timeStamp },
    );
  await tap(10_000);
  await expect(page).toHaveURL(/client-view/);
  await expect(page.locator('ion-loading')).toHaveCount(1);
  await tap(10_200);
}

test('a swipe from the left edge goes back, does nothing under a dialog, and opens the menu elsewhere', async ({
  page,
  demo,
}) => {
  await playPhone(page);
  await page.goto(demo.address);
  await page.getByText('Valladolid').first().click();
  await expect(page).toHaveURL(/destiny-view/);

  await swipe(page);
  await expect(page).toHaveURL(/home/);

  const menu = page.getByRole('navigation', { name: 'Menú' });
  const dialog = page.locator('ion-popover');
  await page.getByRole('tab', { name: 'Excursiones' }).click();
  await page.getByRole('button', { name: 'Personas 1' }).click();
  await expect(dialog).toBeVisible();
  await swipe(page);
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
  await expect(menu).toBeHidden();
  await swipe(page);
  await expect(menu).toBeVisible();
});

test('a swipe and a tap on the back arrow close a page that is still loading', async ({ page, demo }) => {
  await staySignedIn(page, 'gerente');
  const tapArrow = async () => {
    const { x, y, width, height } = (await page.locator('app-lead-view app-back-btn').boundingBox())!;
    await page.mouse.click(x + width / 2, y + height / 2);
  };
  await page.goto('/');
  await expect(page.locator('ion-menu')).toHaveCount(1);
  await followLink(page, '/app/sales/leads');
  for (const goBack of [() => swipe(page), tapArrow]) {
    const late = demo.faults.next({ model: 'crm.lead', method: 'read' }, { hold: true });
    await page.locator('app-record-card').first().getByLabel('Abrir').click();
    await expect(page).toHaveURL(/lead-view/);
    await settle(page);
    await goBack();
    await expect(page).toHaveURL('/app/sales/leads');
    late.release();
  }
});

/** Two taps that are handled a second late, the second one when the page has closed, but is still on the screen. */
const tapArrowTwice = (page: Page) =>
  page.locator('app-lead-view app-back-btn ion-button').evaluate(async (arrow: HTMLElement) => {
    const start = performance.now() - 1000;
    const tap = (timeStamp: number) => {
      // After a real tap, the event is still the current one when promises settle.
      Object.defineProperty(window, 'event', { value: { timeStamp }, configurable: true });
      arrow.click();
    };
    tap(start);
    while (location.pathname.includes('lead-view')) await new Promise((resolve) => setTimeout(resolve));
    tap(start + 500);
  });

for (const [how, close, isLoading] of [
  ['a swipe', swipe, false],
  ['an impatient second tap on a busy phone', tapArrowTwice, false],
  ['a double tap on the arrow', doubleTapArrow, false],
  ['a double tap on the arrow of a page that is loading', doubleTapArrow, true],
] as const) {
  test(`${how} closes one page, and the one below keeps its loading overlay`, async ({ page, demo }) => {
    const overlay = page.locator('ion-loading');
    await staySignedIn(page, 'gerente');
    await openPage(page, '/app/sales/client-view/952');
    await expect(page.locator('app-client-view app-record-rows').first()).toBeVisible();
    const lead = isLoading && demo.faults.next({ model: 'crm.lead' }, { hold: true });
    await followLink(page, '/app/sales/lead-view/102');
    if (!lead) await expect(page.locator('app-lead-view app-record-rows').first()).toBeVisible();
    await expect(overlay).toHaveCount(lead ? 1 : 0);

    const client = demo.faults.next({ model: 'res.partner', method: 'read' }, { hold: true });
    await close(page);
    await expect(page).toHaveURL(/client-view/);
    await settle(page);
    await expect(overlay).toHaveCount(1);
    await expect(page).toHaveURL(/client-view/);
    client.release();
    await expect(overlay).toHaveCount(0);
    if (lead) lead.release();
  });
}

test('the arrow of a list still works after a click on it while a record opens', async ({ page }) => {
  const list = page.locator('app-lead-list');
  await staySignedIn(page, 'gerente');
  await openPage(page, '/app/sales/leads');
  const record = list.getByLabel('Abrir').first();
  await record.evaluate(async (card: HTMLElement) => {
    const arrow = document.querySelector<HTMLElement>('app-lead-list app-back-btn ion-button')!;
    card.click();
    while (!location.pathname.includes('lead-view')) await new Promise((resolve) => setTimeout(resolve));
    arrow.click();
  });
  await expect(page).toHaveURL('/app/sales/leads');
  // The arrow ignores a second click that follows at once.
  await expect(async () => {
    await list.getByLabel('Volver').click();
    await expect(page).toHaveURL('/app/home', { timeout: 1000 });
  }).toPass();
});

test('a tab has an arrow beside the menu button as long as Back leads to another page than home', async ({ page }) => {
  const arrow = page.locator('app-excursion-list').getByLabel('Volver');
  await page.goto('/');
  for (const [tab, address] of [
    ['Excursiones', '/app/excursion/excursion'],
    ['Paquetes', '/app/package/package'],
    ['Excursiones', '/app/excursion/excursion'],
  ]) {
    await expect(arrow).toHaveCount(0);
    await page.getByRole('tab', { name: tab }).click();
    await expect(page).toHaveURL(address);
  }
  await expect(arrow).toBeVisible();
  await swipe(page);
  await expect(page).toHaveURL('/app/package/package');
});

test('lists still load after a swipe on a page that has closed under the finger', async ({ page }) => {
  await page.goto('/');
  await page.getByText('Valladolid').first().click();
  await expect(page.locator('app-destiny-view h1')).toBeVisible();
  await page.mouse.move(5, 400);
  await page.mouse.down();
  await goBack(page);
  await expect(page).toHaveURL(/home/);
  await page.mouse.move(350, 400, { steps: 10 });
  await page.mouse.up();
  await page.getByRole('tab', { name: 'Excursiones' }).click();
  await expect(page.locator('app-excursion-list app-offer-card').first()).toBeVisible();
});

/** Drags the page to the right without letting go. */
async function drag(page: Page, end: number): Promise<void> {
  await page.mouse.move(5, 400);
  await page.mouse.down();
  await page.mouse.move(end + 20, 400, { steps: 10 });
  // A finger that still moves to the right when it lets go would complete the swipe.
  await page.mouse.move(end, 400, { steps: 5 });
  await settle(page);
}

test('a chat still shows new messages after a swipe that was broken off', async ({ page, demo }) => {
  const chat = page.locator('com-messenger-view');
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/chat/communication-messenger');
  await page.locator('com-messenger app-channel-row').first().click();
  await expect(chat.locator('.bubble').first()).toBeVisible();
  await drag(page, 100);
  await page.mouse.up();
  await settle(page);
  postMessage(demo.db, demo.events, Number(page.url().split('/').pop()), 12, '<p>¿Sigue ahí?</p>');
  await expect(chat).toContainText('¿Sigue ahí?');
});

for (const [swipe, end] of [
  ['a broken off', 100],
  ['a complete', 350],
] as const) {
  test(`a page that opens during ${swipe} swipe is shown, and so is the page below it`, async ({ page }) => {
    await page.goto('/');
    await page.getByText('Valladolid').first().click();
    const card = page.locator('place-item-list').getByRole('button').first();
    await card.scrollIntoViewIfNeeded();
    let load = () => {};
    const isSwiping = new Promise<void>((resolve) => (load = resolve));
    await page.route('**/*.js', (route) => isSwiping.then(() => route.continue()));
    await card.click();
    await drag(page, end);
    load();
    await expect(page).toHaveURL(/place-view/);
    await page.mouse.up();
    await expect(page.locator('app-place-view h1')).toBeInViewport();
    await page.locator('app-place-view').getByLabel('Volver').click();
    await expect(card).toBeInViewport();
  });
}
