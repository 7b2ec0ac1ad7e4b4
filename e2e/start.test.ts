import { playPhone } from './phone';
import { closeAlert, expect, goBack, signIn, test } from './walk';

interface BrowserHistory {
  entries(): { url: string | null }[];
}

test('the app can be used before the server responds', async ({ page, demo }) => {
  const answers = demo.faults.next(/./, { hold: true, times: Infinity });
  await page.goto('/');
  await page.getByRole('tab', { name: 'Paquetes' }).click();
  await expect(page).toHaveURL('/app/package/package');
  await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page.locator('app-home').getByLabel('Cargando')).toBeVisible();
  await expect.poll(() => demo.requests.map(({ route }) => route)).toContain('/app/fav/destinies');
  answers.release();
  await expect(page.locator('app-destiny-slide-list article')).toHaveCount(5);
});

test('with the dark theme, the page is dark before the app has loaded', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('app-theme-darkmode', '1'));
  await page.route(/\.(js|css)$/, (route) => route.abort());
  await page.goto('/');
  await expect(page.locator('body')).toHaveCSS('background-color', 'rgb(14, 25, 24)');
});

test('Back opens the previous page, closes the menu, and exits the app when pressed twice at home', async ({
  page,
}) => {
  const phone = await playPhone(page);
  const hint = page.getByText('Presione Atrás otra vez para salir');
  await page.goto('/');
  for (const [name, url] of [
    ['Excursiones', '/app/excursion/excursion'],
    ['Paquetes', '/app/package/package'],
    ['Hoteles', '/app/lodging/lodging'],
    ['Excursiones', '/app/excursion/excursion'],
  ]) {
    await page.getByRole('tab', { name }).click();
    await expect(page).toHaveURL(url);
  }
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await phone.pressBack();
  await expect(page).toHaveURL('/app/lodging/lodging');
  await goBack(page);
  await expect(page).toHaveURL('/app/package/package');
  await expect(page.locator('app-package-list app-offer-card')).toHaveCount(10);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await phone.pressBack();
  await expect(page).toHaveURL('/app/home');

  // While the pages change, the list is still visible and has a menu button too.
  const menuButton = page.locator('app-home').getByRole('button', { name: 'Menú' });
  await menuButton.click();
  // The menu takes the focus once it is open.
  await expect(page.locator('ion-menu')).toBeFocused();
  await phone.pressBack();
  await expect(menuButton).toBeVisible();
  await expect(hint).toBeHidden();

  await phone.pressBack();
  await expect(hint).toBeVisible();
  await expect(hint).toBeHidden();
  await phone.pressBack();
  await phone.pressBack();
  await expect.poll(phone.asked).toEqual(['exitApp']);
});

test('a URL opens its page after the home page, and after the login if the page needs one', async ({ page }) => {
  const list = page.locator('app-lodging-list');
  await page.goto('/app/lodging/lodging?fbclid=1');
  await expect(list).toBeVisible();
  await goBack(page);
  await page.locator('home-offer-grid').getByText('Hoteles').click();
  await expect(list.getByLabel('Volver')).toBeVisible();
  await page.reload();
  // After the reload, the page still has its navigation state.
  await list.getByLabel('Volver').click();
  await expect(page).toHaveURL('/app/home');

  await page.goto('/app/purchases/orders');
  await expect(page).toHaveURL('/login');
  await page.reload();
  await signIn(page, 'gerente');
  await expect(page).toHaveURL('/app/purchases/orders');
  await goBack(page);
  await expect(page).toHaveURL('/app/home');
});

test('a reset-password link leaves no token in the browser history', async ({ page }) => {
  await page.goto('/reset-password?token=secret&login=ana');
  await expect(page).toHaveURL('/reset-password');
  expect(await page.evaluate(() => history.state)).toMatchObject({ token: 'secret' });
  const entries = await page.evaluate(() =>
    (globalThis as unknown as { navigation: BrowserHistory }).navigation.entries(),
  );
  expect(entries.filter(({ url }) => url?.includes('secret'))).toEqual([]);
});

test('a phone opens reset-password links in the app, and other links once in the browser', async ({ page }) => {
  const news = 'https://vostrel.example/blog?to=/web/reset_password';
  const phone = await playPhone(page, { launchUrl: news });
  await page.goto('/');
  await expect(page).toHaveURL('/app/home');
  await expect.poll(phone.asked).toEqual([`open ${news}`]);
  await phone.openLink(news);
  await expect.poll(phone.asked).toEqual([`open ${news}`, `open ${news}`]);

  for (const [link, token] of [
    ['https://travel.example.org/web/reset_password?db=main&token=first#form', 'first'],
    ['https://vostrel.example/web/reset_password?token=second&db=main', 'second'],
    ['https://vostrel.example/web/reset_password', ''],
  ]) {
    await phone.openLink(link);
    await expect.poll(() => page.evaluate(() => history.state)).toMatchObject({ token });
    await expect(page).toHaveURL('/reset-password');
  }
  await phone.pressBack();
  await expect(page).toHaveURL('/app/home');
});

test('a reset-password link that starts the app opens instead of the home page, until it is used', async ({
  page,
  demo,
}) => {
  const launchUrl = 'https://vostrel.example/web/reset_password?token=secret';
  const phone = await playPhone(page, { launchUrl });
  const setPassword = async (answer: string) => {
    await page.getByLabel('Contraseña', { exact: true }).fill('nueva');
    await page.getByLabel('Repetir contraseña', { exact: true }).fill('nueva');
    await page.getByRole('button', { name: 'RESTABLECER' }).click();
    await closeAlert(page, answer);
  };
  await page.goto('/');
  await expect(page).toHaveURL('/reset-password');
  expect(demo.asked('/app/place')).toEqual([]);
  await setPassword('El enlace ya no es válido');
  await phone.pressBack();
  await expect(page).toHaveURL('/app/home');

  // A reload stands for a phone that has closed the app in the background and opens it again.
  await page.reload();
  await expect(page).toHaveURL('/reset-password');
  // The link of a newer mail replaces the first one.
  await phone.openLink('https://vostrel.example/web/reset_password?token=newer');
  await expect.poll(() => page.evaluate(() => history.state)).toMatchObject({ token: 'newer' });
  demo.faults.next('/web/app/reset_password', { answer: 1 });
  await setPassword('Su contraseña ha cambiado');
  await expect(page).toHaveURL('/login');
  await page.reload();
  await expect(page.locator('app-login')).toBeVisible();
});
