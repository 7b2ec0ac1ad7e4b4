import { staySignedIn } from './stay-signed-in';
import { expect, test } from './walk';

// Without `AppComponent`, which would open the home page first.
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
