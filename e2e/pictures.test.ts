import type { Services } from './bench/main';
import { playPhone } from './phone';
import { expect, settle, test } from './walk';

declare const services: Services;

test.use({ app: 'dist/bench', hasTouch: true });

test('a missing picture is replaced by a placeholder until it gets another address', async ({ page }) => {
  const badge = page.locator('img.badge');
  await page.goto('/bench/pictures');
  await expect(badge).toHaveAttribute('src', /\/assets\/imgs\/imagenerrorpelarin\.png$/);
  await page.getByText('change badge').click();
  await expect(badge).toHaveAttribute('src', '/web/image/travel.destiny/2/image');
  await expect.poll(() => badge.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
});

test('a placeholder that is missing too is requested only once', async ({ page }) => {
  let requests = 0;
  await page.route('**/imagenerrorpelarin.png', (route) => {
    requests++;
    return route.abort();
  });
  await page.goto('/bench/pictures');
  await expect.poll(() => requests).toBe(1);
  await settle(page);
  expect(requests).toBe(1);
});

test('dots mark the current slide and open others, and slides keep their height while pictures load', async ({
  page,
}) => {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/web/image/**', async (route) => {
    await released;
    await route.continue();
  });
  await page.goto('/bench/pictures', { waitUntil: 'commit' });
  const slides = page.locator('.pages > img');
  const height = (await slides.first().boundingBox())!.height;
  expect(height).toBeGreaterThan(100);
  release();
  await expect.poll(() => slides.first().evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
  expect((await slides.first().boundingBox())!.height).toBe(height);

  await page.getByRole('button', { name: '5/5' }).click();
  await expect(slides.last()).toBeInViewport({ ratio: 0.99 });
  await page.locator('.pages').evaluate((row) => row.scrollBy(-300, 0));
  await expect(page.getByRole('button', { name: '4/5' })).toHaveAttribute('aria-current', 'true');
});

test('two fingers enlarge a picture at their position, and a double tap resets it', async ({ page }) => {
  await page.goto('/bench/pictures');
  await page.getByText('open', { exact: true }).click();
  const picture = page.getByRole('img', { name: 'Valle de Viñales' });
  await expect.poll(async () => (await picture.boundingBox())?.width).toBe(page.viewportSize()!.width);
  await expect(page.locator('.dialog-coming')).toHaveCount(0);

  // The position in the picture, as a fraction of its width, of a point on the screen.
  const partAt = async (x: number) => {
    const box = (await picture.boundingBox())!;
    return (x - box.x) / box.width;
  };
  const { width, height } = page.viewportSize()!;
  const before = await partAt(width / 4);
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...distances: number[]) =>
    browser.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: distances.map((distance) => ({ x: width / 4 + distance, y: height / 2 })),
    });
  await touch('touchStart', -20, 20);
  await touch('touchMove', -60, 60);
  await touch('touchEnd');
  await expect.poll(async () => Math.round((await picture.boundingBox())!.width / width)).toBe(3);
  await expect.poll(() => partAt(width / 4)).toBeCloseTo(before, 2);

  await page.mouse.dblclick(width / 2, height / 2);
  await expect.poll(async () => (await picture.boundingBox())!.width).toBe(width);
});

test('the back button closes the picture viewer, also when the picture failed to load', async ({ page }) => {
  const phone = await playPhone(page);
  await page.goto('/bench/pictures');
  await page.getByText('open missing').click();
  await expect(page.getByRole('alert')).toHaveText('Error al cargar, verifique su conexión a Internet');
  await phone.pressBack();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('sharing through a missing app shows an alert and keeps the menu open', async ({ page }) => {
  const phone = await playPhone(page, { apps: ['whatsapp'] });
  await page.goto('/bench/pictures');
  await page.getByRole('button', { name: 'share hotel' }).click();
  for (const channel of ['Facebook', 'Twitter', 'Correo electrónico']) {
    await page.getByRole('button', { name: channel }).click();
    await expect(page.locator('ion-alert')).toContainText('compruebe que tiene instalada la aplicación');
    await expect(page.locator('ion-loading')).toHaveCount(0);
    await page.getByRole('button', { name: 'OK', exact: true }).click();
    await expect(page.locator('ion-alert')).toHaveCount(0);
  }
  await page.getByRole('button', { name: 'WhatsApp' }).click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  const schemes = (await phone.asked()).map((call) => call.split(':')[0]);
  expect(schemes).toEqual(['openUrl fb', 'openUrl twitter', 'openUrl mailto', 'openUrl whatsapp']);
});

test('a record is shared with a link to its web page, or to the website when it has none', async ({ page, demo }) => {
  const phone = await playPhone(page, { apps: ['whatsapp'] });
  await page.goto('/bench/pictures');
  await expect(page.getByRole('button', { name: 'share hotel' })).toBeVisible();
  await page.evaluate(() => services.localConfig.setServer(`${location.origin}/`));
  for (const record of ['hotel', 'flight']) {
    await page.getByRole('button', { name: `share ${record}` }).click();
    await page.getByRole('button', { name: 'WhatsApp' }).click();
    await expect(page.locator('ion-popover')).toHaveCount(0);
  }
  expect((await phone.asked()).map(decodeURIComponent)).toEqual([
    `openUrl whatsapp://send?text=[H1] Hotel Sol & Mar ${demo.address}/website/share/destiny/1`,
    `openUrl whatsapp://send?text=flight ${demo.address}`,
  ]);
});
