import type { Services } from './bench/main';
import { staySignedIn } from './stay-signed-in';
import { expect, test } from './walk';

declare const services: Services;

// Without the shell, pages open directly by their URL.
test.use({ app: 'dist/bench' });

test('guests are sent to the login before a page requests any data', async ({ page, demo }) => {
  for (const path of [
    'sales/leads',
    'purchases',
    'accounting',
    'profile/profile-edit/9',
    'contact-information',
    'chat/communication-messenger-add',
    'myaccount/myprocedures-view/1',
  ]) {
    await page.goto(`/app/${path}`);
    await expect(page, path).toHaveURL('/login');
  }
  expect(new Set(demo.requests.map(({ route }) => route))).toEqual(new Set(['/web/app/oauth/providers']));

  await staySignedIn(page, 'gerente');
  await page.goto('/app/sales/leads');
  await expect(page.locator('ion-tab-bar')).toBeVisible();
  await expect(page).toHaveURL('/app/sales/leads');
});

test('a page that is opened without its record says so', async ({ page }) => {
  await staySignedIn(page, 'cliente');
  for (const path of ['wall/comment', 'contact-offer', 'contact-information']) {
    await page.goto(`/app/${path}`);
    await expect(page.locator('ion-content:visible'), path).toHaveText('No hay elementos');
    await expect(page.locator('ion-content:visible').getByRole('button'), path).toHaveCount(0);
  }
});

test('the chat tab counts unread messages', async ({ page, demo }) => {
  await page.goto('/app/destiny');
  await expect(page.getByRole('tab')).toHaveCount(5);
  await expect(page.getByRole('tab', { selected: true })).toHaveCount(0);
  await page.evaluate(async () => {
    await services.users.login(services.localConfig.getServer(), 'cliente', 'cliente', '1.0.0');
    await services.communication.getNewsCommunicationCount();
  });
  await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();

  await expect.poll(() => demo.requests.at(-1)?.route).toBe('/longpolling/poll');
  const messages = demo.db.model('mail.message');
  messages.write(messages.search([]), { unread_partner_ids: [[5]] });
  demo.events.notify();
  await expect(page.getByRole('tab', { name: 'Mensajes', exact: true })).toBeVisible();
});
