import { Page } from '@playwright/test';
import { pressBack } from './phone';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, followLink, goBack, openPage, stopClock, test } from './walk';

const view = (page: Page) => page.locator('app-lodging-view');
const title = (page: Page) => view(page).getByRole('heading', { level: 1 });
const step = (page: Page, direction: 'Siguiente' | 'Anterior') => view(page).getByLabel(direction).click();
const navigationState = (page: Page) => page.evaluate(() => history.state);

async function scrollBy(page: Page, pixels: number): Promise<void> {
  await view(page).locator('ion-content').hover();
  await page.mouse.wheel(0, pixels);
}

/** Opens one of the first lodgings from the home page. */
async function openCard(page: Page, name: string): Promise<void> {
  await page.goto('/');
  await page.locator('app-lodging-slide-list').getByRole('button', { name, exact: true }).click();
  await expect(title(page)).toHaveText(name);
}

test('a card opens its lodging with one request; contact, chat and booking get its data', async ({ page, demo }) => {
  await staySignedIn(page, 'cliente');
  await openCard(page, 'Hotel Las Caracolas');
  await expect(view(page)).toContainText('2/5');
  await expect(view(page)).toContainText('Desde: $124.00');

  await view(page).getByRole('button', { name: 'Contactar' }).click();
  await expect(page).toHaveURL('/app/contact-information;of=2');
  expect((await navigationState(page)).data.id).toBe(2);
  await goBack(page);
  await view(page).getByRole('button', { name: 'Chat' }).click();
  await expect(page).toHaveURL(/communication-messenger-view/);
  await expect(page.locator('com-messenger-view')).toContainText('Alojamientos: Hotel Las Caracolas');
  await goBack(page);
  await view(page).getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=2');
  // Valeria Montes represents the agency.
  expect(await navigationState(page)).toMatchObject({ data: { id: 2 }, fromView: 4, agenciaAdminUserPartner: 10 });

  expect(demo.asked('/app/product/2')).toHaveLength(1);
  expect(demo.asked({ method: 'set_app_viewed' })).toHaveLength(1);
});

test('a description has a "Read more" button only while a part of it is hidden', async ({ page }) => {
  await openCard(page, 'Hotel Brisa Clara');
  const readOn = view(page).getByRole('button', { name: 'Leer más...' });
  await expect(readOn).toBeVisible();
  await page.setViewportSize({ width: 1200, height: 844 });
  await expect(readOn).toHaveCount(0);
});

test('the buttons for booking stay on the screen with large text and in landscape', async ({ page }) => {
  await staySignedIn(page, 'cliente');
  await page.setViewportSize({ width: 320, height: 640 });
  await openCard(page, 'Hotel Las Caracolas');
  const largeText = await page.addStyleTag({ content: 'html { font-size: 150% }' });
  const book = view(page).getByRole('button', { name: 'Reservar' });
  await expect(book).toBeInViewport({ ratio: 0.99 });

  await book.click();
  await largeText.evaluate((style: HTMLStyleElement) => style.remove());
  await page.setViewportSize({ width: 640, height: 320 });
  await page.locator('app-contact-offer').getByText('Habitación 1').click();
  await expect(page.getByRole('button', { name: 'OK', exact: true })).toBeInViewport({ ratio: 0.99 });
});

test('Back leads from a chat to the offer that opened it, or to the tab before', async ({ page }) => {
  await staySignedIn(page, 'cliente');
  await page.goto('/');
  // The previous conversation page stays in the background until the new one is visible.
  const chat = page.locator('com-messenger-view:not(.ion-page-hidden)');
  for (const hotel of ['Hotel Las Caracolas', 'Hotel Brisa Clara']) {
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await page.locator('app-lodging-slide-list').getByRole('button', { name: hotel, exact: true }).click();
    await page.locator('app-lodging-view:not(.ion-page-hidden)').getByRole('button', { name: 'Chat' }).click();
    await expect(chat).toContainText(hotel);
  }
  await chat.getByLabel('Volver').click();
  await expect(page).toHaveURL('/app/lodging/lodging-view/1');

  await page.locator('app-lodging-view:not(.ion-page-hidden)').getByRole('button', { name: 'Chat' }).click();
  // A conversation that is still loading doesn't open after the tab has changed.
  await expect(chat).toContainText('Hotel Brisa Clara');
  for (const [tab, url] of [
    ['Inicio', '/app/home'],
    ['Excursiones', '/app/excursion/excursion'],
    ['Mensajes', /communication-messenger-view/],
  ] as const) {
    await page.getByRole('tab', { name: tab }).click();
    await expect(page).toHaveURL(url);
  }
  await chat.getByLabel('Volver').click();
  await expect(page).toHaveURL('/app/excursion/excursion');
});

test('tapping the selected tab closes the pages above its list', async ({ page }) => {
  const tab = page.getByRole('tab', { name: 'Hoteles' });
  await page.goto('/');
  await tab.click();
  await page.locator('app-lodging-list').getByText('Hotel Brisa Clara').click();
  await expect(page).toHaveURL('/app/lodging/lodging-view/1');
  await page.getByRole('tab', { name: 'Inicio' }).click();
  // The second tap of a double tap doesn't count.
  await tab.dblclick();
  await expect(page).toHaveURL('/app/lodging/lodging-view/1');
  await tab.click();
  await expect(page).toHaveURL('/app/lodging/lodging');
  await expect(page.locator('app-lodging-view')).toHaveCount(0);
  await goBack(page);
  await expect(page).toHaveURL('/app/home');
});

test('a hotel opened only by its URL loads in the view, again after a failure', async ({ page, demo }) => {
  await openCard(page, 'Hotel Brisa Clara');
  demo.faults.next('/app/product/2', { answer: { item: [] } });
  await followLink(page, '/app/lodging/lodging-view/2');
  const related = view(page).nth(1);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(related.getByRole('button', { name: 'Compartir' })).toBeDisabled();
  await related.getByRole('button', { name: 'RECARGAR' }).click();
  await expect(related.locator('h1')).toHaveText('Hotel Las Caracolas');
  await expect(related.getByRole('button', { name: 'Compartir' })).toBeEnabled();
  await expect(related.getByLabel('Siguiente')).toHaveCount(0);

  await related.getByLabel('Volver').click();
  await expect(view(page)).toHaveCount(1);
  await expect(view(page).locator('h1')).toHaveText('Hotel Brisa Clara');
});

test('a lodging that is still loading does not open after Back is pressed', async ({ page, demo }) => {
  await page.goto('/');
  const late = demo.faults.next('/app/product/1', { hold: true });
  await page.locator('app-lodging-slide-list').getByRole('button', { name: 'Hotel Brisa Clara', exact: true }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await pressBack(page);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await arrive(page, late, '/app/product/1');
  await expect(page).toHaveURL('/app/home');
});

test('record, position and contact always match, whichever response arrives late', async ({ page, demo }) => {
  await staySignedIn(page, 'cliente');
  await openCard(page, 'Hotel Brisa Clara');
  // The agency of the second lodging has no representative to contact.
  demo.db.model('product.template').write([2], { agency_id: 2 });
  const contact = view(page).getByRole('button', { name: 'Contactar' });
  await expect(contact).toBeVisible();
  const text = view(page).locator('section').first();
  const getTextTop = () => text.evaluate(({ offsetTop }: HTMLElement) => offsetTop);
  const textTop = await getTextTop();

  const late = demo.faults.next('/app/product/2', { hold: true });
  await step(page, 'Siguiente');
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(view(page)).toContainText('1/5');
  const check = demo.faults.next({ model: 'mail.channel' }, { hold: true });
  await step(page, 'Siguiente');
  await expect(title(page)).toHaveText('Posada del Ancla');
  // The text doesn't move when the buttons appear.
  await expect(contact).toBeHidden();
  expect(await getTextTop()).toBe(textTop);
  await arrive(page, late, '/app/product/2');
  await expect(title(page)).toHaveText('Posada del Ancla');
  await expect(view(page)).toContainText('3/5');

  await step(page, 'Anterior');
  await expect(title(page)).toHaveText('Hotel Las Caracolas');
  await arrive(page, check, 'mail.channel');
  await expect(contact).toBeHidden();

  demo.faults.next('/app/product/1', { fail: 'connection' });
  await step(page, 'Anterior');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(title(page)).toHaveText('Hotel Las Caracolas');
  await expect(view(page)).toContainText('2/5');
});

test('a related offer opens, even if the pager has led away from it', async ({ page, demo }) => {
  demo.db.model('product.template').write([2], { related_product_ids: [[6, 0, [1]]] });
  await openCard(page, 'Hotel Brisa Clara');
  await step(page, 'Siguiente');
  await expect(title(page)).toHaveText('Hotel Las Caracolas');
  await view(page).getByRole('button', { name: 'Hotel Brisa Clara' }).click();
  // While the pages change, both are visible.
  await expect(view(page).last().locator('h1')).toHaveText('Hotel Brisa Clara');
  await goBack(page);
  await expect(page).toHaveURL('/app/home');
});

test('a vote is shown at once, and undone if it fails', async ({ page, demo }) => {
  await openCard(page, 'Hotel Brisa Clara');
  const like = view(page)
    .locator('ion-header')
    .getByLabel(/^Me gusta/);
  await expect(like).toHaveText('49');
  await like.click();
  await page.getByRole('button', { name: 'CANCELAR' }).click();
  await expect(like).toHaveText('49');

  await staySignedIn(page, 'cliente');
  await openCard(page, 'Hotel Brisa Clara');
  const vote = demo.faults.next('/votes/set_vote/', { hold: true, fail: 'connection' });
  await like.click();
  await expect(like).toHaveText('50');
  vote.release();
  await expect(like).toHaveText('49');
  await like.click();
  await expect(like).toHaveAttribute('aria-pressed', 'true');
  await expect.poll(() => demo.db.model('product.template').read([1], ['likes'])).toEqual([{ id: 1, likes: 50 }]);

  // The server gets the vote on a card only after the tap that opens the card.
  await page.goto('/');
  let send = () => {};
  const isSent = new Promise<void>((resolve) => (send = resolve));
  await page.route(/set_vote/, (route) => isSent.then(() => route.continue()));
  const card = page.locator('app-lodging-slide-list article', { hasText: 'Hotel Las Caracolas' });
  await card.getByLabel(/^Me gusta/).click();
  await stopClock(page);
  await card.getByRole('button', { name: 'Hotel Las Caracolas', exact: true }).click();
  await page.evaluate(() => fetch('/'));
  send();
  await page.clock.resume();
  await expect(title(page)).toHaveText('Hotel Las Caracolas');
  await expect(like).toHaveAttribute('aria-pressed', 'true');
});

test('the picture collapses into the title bar on scrolling, and reappears at the top', async ({ page }) => {
  await openCard(page, 'Hotel Brisa Clara');
  const bar = view(page).locator('ion-title').first();
  await expect(title(page)).toBeInViewport();
  await expect(bar).toHaveCSS('opacity', '0');
  await scrollBy(page, 400);
  await expect(title(page)).toBeHidden();
  await expect(bar).toHaveCSS('opacity', '1');
  await expect(view(page).getByRole('button', { name: 'Reservar Desde: $96.00' })).toBeInViewport();
  await scrollBy(page, -400);
  await expect(title(page)).toBeInViewport();
  await expect(bar).toHaveCSS('opacity', '0');
});

test('a room chosen for a booking stays selected; a stage opens with its lodging', async ({ page }) => {
  await openCard(page, 'Hotel Brisa Clara');
  await view(page).locator('app-view-card', { hasText: 'Habitación estándar' }).click();
  const room = page.locator('app-lodging-variant-view');
  await expect(room).toContainText('1/2');
  await room.getByLabel('Siguiente').click();
  await expect(room.locator('h1')).toHaveText('Habitación superior');
  await expect(room.locator('app-record-rows')).toContainText('Otros detalles:Balcón');
  await room.getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=1');
  expect((await navigationState(page)).data).toMatchObject({ id: 1, hab_selected: 1011 });

  await goBack(page);
  await room.getByLabel('Volver').click();
  await view(page).getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=1');
  expect((await navigationState(page)).data.hab_selected).toBe(1011);

  await goBack(page);
  await view(page).locator('app-view-card', { hasText: 'Día 2' }).click();
  await expect(page).toHaveURL('/app/package/package-stage-view/2');
  expect(await navigationState(page)).toMatchObject({
    packageData: { id: 1 },
    itemsPages: [{ id: 1 }, { id: 2 }, { id: 3 }],
  });

  await goBack(page);
  await step(page, 'Siguiente');
  await view(page).getByRole('button', { name: 'Reservar' }).click();
  await expect(page).toHaveURL('/app/contact-offer;of=2');
  expect((await navigationState(page)).data.hab_selected).toBeUndefined();

  // A room can't be opened by its URL alone.
  await openPage(page, '/app/lodging/lodging-variant-view/1011');
  await expect(room).toHaveText(/No hay elementos/);
});

test('a deleted lodging says that it is no longer available', async ({ page }) => {
  await openPage(page, '/app/lodging/lodging-view/99999');
  const text = 'Este contenido ya no está disponible.';
  await closeAlert(page, text);
  await expect(view(page)).toContainText(text);
});
