import { devices } from '@playwright/test';
import { arrive, expect, test } from './walk';

test.use({ app: 'dist/bench' });

test.beforeEach(({ page }) => page.goto('/bench/boxes'));

test('the login button opens the login page with the position to return to', async ({ page }) => {
  await page.locator('need-login').getByText('INGRESAR').click();
  await expect(page).toHaveURL(/\/login$/);
  const state = await page.evaluate(() => history.state);
  expect(state).toMatchObject({ recoveryPosition: { isDirectPage: true, pageName: '/app/wall' } });
});

test('the back arrow opens the home page when there is no previous page', async ({ page }) => {
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(page).toHaveURL(/\/app\/home$/);
});

test('a notice keeps its formatting but no scripts', async ({ page }) => {
  const notice = page.locator('app-form-field-info');
  await expect(notice.locator('b')).toHaveText('Nombre');
  expect(await notice.innerHTML()).not.toContain('alert');
});

test('the pager continues at the other end of its list, and steps back when a record fails to load', async ({
  page,
  demo,
}) => {
  const position = page.locator('app-view-pager');
  const next = page.getByRole('button', { name: 'Siguiente' });

  await page.getByRole('button', { name: 'Anterior' }).click();
  await expect(position).toHaveText('3/3');
  await next.click();
  await expect(position).toHaveText('1/3');

  const step = demo.faults.next('/app/agency/7', { fail: 'page', hold: true });
  await next.click();
  await arrive(page, step, '/app/agency/7');
  await expect(position).toHaveText('1/3');
  await next.click();
  await expect(position).toHaveText('2/3');
});

test('shows a QR code, or an error when it fails to load', async ({ page, demo }) => {
  const open = page.getByText('QR', { exact: true });
  const code = page.locator('app-qr-view img');

  await open.click();
  await expect.poll(() => code.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBe(250);
  expect(demo.requests.at(-1)?.route).toBe('/web/image/travel.agency/3/qr_code/250x250');
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  demo.faults.next(/qr_code/, { fail: 'connection' });
  await page.getByRole('button', { name: 'Siguiente' }).click();
  await expect(page.locator('ion-title')).toHaveText('Agency 7');
  await open.click();
  await expect(page.locator('app-qr-view')).toContainText('Error al cargar');
});

test('filters fold away while a list scrolls down, and return at its top', async ({ page }) => {
  const filters = page.locator('[ListExpandableHeader]');
  const content = page.locator('ion-content');
  const scrollTo = async (top: number) => {
    await content.evaluate(async (content: HTMLIonContentElement, top) => {
      const element = await content.getScrollElement();
      const end = new Promise((resolve) => element.addEventListener('scrollend', resolve, { once: true }));
      element.scrollTop = top;
      await end;
    }, top);
    // Only a pause separates two scroll movements.
    await page.clock.runFor(500);
    // The page has its final height only when the filters have stopped moving.
    return filters.evaluate((block) => block.getAnimations().map((movement) => movement.finish()).length);
  };
  const expectShown = (shown: boolean) =>
    expect.poll(() => filters.evaluate(({ clientHeight }) => clientHeight > 0)).toBe(shown);

  await page.clock.install();
  const steps: [top: number, shown: boolean][] = [
    [40, true],
    [90, true],
    [141, false],
    [10, false],
    [8, true],
  ];
  for (const [top, shown] of steps) {
    await scrollTo(top);
    await expectShown(shown);
  }

  // Without the filters, this list would nearly fit on the screen and jump to its top, where they would come back.
  const room = 4 + (await filters.evaluate(({ clientHeight }) => clientHeight));
  await content.evaluate((content, room) => {
    content.innerHTML = `<div style="height: ${content.clientHeight + room}px"></div>`;
  }, room);
  expect(await scrollTo(room)).toBe(0);
});

test('a pull at the top of a list leaves its filters open', async ({ page }) => {
  await page.locator('ion-content').evaluate(async (content: HTMLIonContentElement) => {
    const element = await content.getScrollElement();
    // An iPhone's page follows the finger and bounces back. Meanwhile `scrollTop` is negative.
    for (const [time, scrollTop] of [
      [0, -90],
      [500, 0],
    ]) {
      Object.defineProperty(element, 'scrollTop', { value: scrollTop, configurable: true });
      element.dispatchEvent(Object.defineProperty(new Event('scroll'), 'timeStamp', { value: time }));
    }
  });
  const filters = page.locator('[ListExpandableHeader]');
  expect(await filters.evaluate((block) => block.getAnimations())).toEqual([]);
});

test('small controls take taps in an area of 44 pixels', async ({ page }) => {
  for (const [path, small] of [
    ['/bench/boxes', 'need-login ion-button'],
    ['/bench/pictures', '.dots button'],
    ['/sign-up', 'ion-checkbox'],
    ['/app/community/community', 'app-follow-button button'],
  ]) {
    await page.goto(path);
    const target = page.locator(small).first();
    const [x, middle] = await target.evaluate((element) => [element.clientWidth / 2, element.clientHeight / 2]);
    for (const y of [middle - 21, middle + 21]) await target.click({ trial: true, position: { x, y } });
  }
});

test.describe('on an iPhone', () => {
  test.use({ userAgent: devices['iPhone 14'].userAgent });

  test('no button covers the title', async ({ page }) => {
    await page.goto('/app/renthouse/renthouse');
    const title = page.locator('ion-title');
    await expect(title).toHaveText('Casas de Renta');
    const getCovering = () =>
      title.evaluate((title) => {
        const text = document.createRange();
        text.selectNodeContents(title);
        const { left, right } = text.getBoundingClientRect();
        const buttons = [...title.parentElement!.querySelectorAll('ion-buttons')];
        return buttons.map((it) => it.getBoundingClientRect()).filter((it) => it.left < right && it.right > left);
      });
    await expect.poll(getCovering).toEqual([]);
  });

  test('fields keep 16 pixels with small text, since the page would be enlarged below that', async ({ page }) => {
    for (const [path, field] of [
      ['/sign-up', '.native-input'],
      ['/app/search', '.searchbar-input'],
    ]) {
      await page.goto(path);
      await page.addStyleTag({ content: 'html { font-size: 14px }' });
      await expect(page.locator(field).first()).toHaveCSS('font-size', '16px');
    }
  });
});
