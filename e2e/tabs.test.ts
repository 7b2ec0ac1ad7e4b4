import type { Services } from './bench/main';
import { expect, followLink, test } from './walk';

declare const services: Services;

// Without `AppComponent`, which would open the home page first.
test.use({ app: 'dist/bench' });

test('the chat tab counts unread messages', async ({ page, demo }) => {
  await page.goto('/app/destiny');
  await expect(page.getByRole('tab')).toHaveCount(5);
  await expect(page.getByRole('tab', { selected: true })).toHaveCount(0);
  await page.evaluate(async () => {
    await services.users.login(services.localConfig.getServer(), 'cliente', 'cliente', '1.0.0');
    await services.communication.getNewsCommunicationCount();
  });
  await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();

  await expect.poll(() => demo.asked('/longpolling/poll')).toHaveLength(1);
  const messages = demo.db.model('mail.message');
  messages.write(messages.search([]), { unread_partner_ids: [[5]] });
  demo.events.notify('res.partner', 9);
  await expect(page.getByRole('tab', { name: 'Mensajes', exact: true })).toBeVisible();
});

test('the chat tab begins with the last count, but not for a guest after a sign-out', async ({ page, demo }) => {
  // After each poll, the messages are counted again.
  demo.faults.next('/longpolling/poll', { times: Infinity, hold: true });
  await page.goto('/config');
  await page.evaluate(async () => {
    const { communication, localConfig, users } = services;
    await users.login(localConfig.getServer(), 'cliente', 'cliente', '1.0.0');
    localConfig.setPass('cliente');
    await communication.getNewsCommunicationCount();
  });
  await followLink(page, '/app/destiny');
  await expect(page.getByRole('tab', { name: 'Mensajes 3' })).toBeVisible();

  await page.evaluate(() => services.users.goToLogin({ logout: true }));
  await expect(page.getByRole('heading', { name: 'INICIA SESIÓN' })).toBeVisible();
  await followLink(page, '/app/destiny');
  await expect(page.getByRole('tab', { name: 'Mensajes', exact: true })).toBeVisible();
});

test('a tab is chosen with the keyboard', async ({ page }) => {
  await page.goto('/app/destiny');
  await expect(async () => {
    await page.getByRole('tab', { name: 'Excursiones' }).focus();
    await page.keyboard.press('Tab');
    await expect(page.getByRole('tab', { name: 'Hoteles' })).toBeFocused({ timeout: 1000 });
  }).toPass();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('tab', { name: 'Hoteles', selected: true })).toBeFocused();
});
