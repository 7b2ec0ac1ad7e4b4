import type { Services } from './bench/main';
import { expect, test } from './walk';

declare const services: Services;

test.use({ app: 'dist/bench' });

const views = [
  // The middle of the card.
  ['lodging', ':scope', 'lodging/lodging-view'],
  ['transport', '.name', 'transport/transport-view'],
  ['assist', 'p', 'assist/assist-view'],
  ['package', 'span[role=img]', 'package/package-view'],
  ['excursion', '.picture', 'excursion/excursion-view'],
  ['activity', 'strong', 'activity/activity-view'],
  ['place', 'dl', 'place/place-view'],
  ['destiny', 'p', 'destiny/destiny-view'],
  ['agency', '.facts', 'agency/agency-view'],
  // The related products are transfers here.
  ['product', '.name', 'transport/transfer-view'],
];

for (const [list, part, view] of views) {
  test(`a double tap on ${part} opens a card of the ${list} list once`, async ({ page, demo }) => {
    await page.goto('/bench/cards');
    await page.locator(`${list}-item-list app-offer-card`).nth(2).locator(part).dblclick();
    await expect(page).toHaveURL(new RegExp(`/app/${view}/\\d+$`));
    expect(demo.asked({ method: 'set_app_viewed' })).toHaveLength(1);
    const id = Number(page.url().split('/').at(-1));
    const { itemsPages, preData } = await page.evaluate(() => history.state);
    expect(preData.id).toBe(id);
    // These lists contain several kinds of offers, through which a pager could not step.
    if (['product', 'transport'].includes(list)) return expect(itemsPages).toBeUndefined();
    expect(itemsPages).toHaveLength(5);
    expect(itemsPages[2]).toBe(id);
  });
}

test('an expanded list passes the ids of all its cards to the view', async ({ page }) => {
  await page.goto('/bench/cards');
  const list = page.locator('lodging-item-list');
  const cards = list.getByRole('listitem');
  await expect(cards).toHaveCount(5);
  await list.getByText('Ver Más').click();
  await expect(cards).toHaveCount(7);
  await expect(list.getByText('Ver menos')).toBeVisible();

  // Right after it has expanded, the list ignores a tap as the second of a double tap.
  await expect(async () => {
    if (!page.url().includes('lodging-view')) {
      await cards.last().getByRole('button').first().press('Enter', { timeout: 1000 });
    }
    await expect(page).toHaveURL(/lodging-view/, { timeout: 1000 });
  }).toPass();
  expect((await page.evaluate(() => history.state)).itemsPages).toHaveLength(7);
});

test('a vote sends the model of its record and does not open the card', async ({ page, demo }) => {
  await page.goto('/bench/cards');
  await expect(page.getByRole('listitem').first()).toBeVisible();
  await page.evaluate(async () => {
    await services.users.login(services.localConfig.getServer(), 'cliente', 'cliente', '1.0.0');
    services.localConfig.setPass('cliente');
  });
  await page.locator('lodging-item-list').getByLabel('Me gusta').first().click();
  await page.locator('place-item-list').getByLabel('No me gusta').first().click();

  const votes = () => demo.asked(/^\/votes/);
  await expect.poll(votes).toEqual([
    { object_id: expect.any(Number), object_model: 'product.template', type: 'like' },
    { object_id: expect.any(Number), object_model: 'travel.place', type: 'dislike' },
  ]);
  await expect(page).toHaveURL('/bench/cards');
  expect(demo.asked(/^\/app\/(product|place)\/\d/)).toEqual([]);
});

test('cards replace a missing description and logo, and an empty list says so', async ({ page, demo }) => {
  const offer = { id: 1, name: 'Hotel', description: false, website_price: 1234.5, agency_id: false };
  demo.faults.next('/app/lodging', { answer: { items: [offer] } });
  demo.faults.next('/app/package', { answer: { items: [] } });
  await page.goto('/bench/cards');
  const card = page.locator('lodging-item-list app-offer-card');
  await expect(card.locator('p')).toHaveText('--');
  await expect(card.locator('strong')).toHaveText('$1,234.50');
  await expect(card.locator('.badge')).toHaveAttribute('src', /imagenerrorpelarin\.png$/);
  await expect(page.locator('package-item-list')).toHaveText('No hay elementos');
});
