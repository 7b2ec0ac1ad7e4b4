import { devices, Page } from '@playwright/test';
import { playPhone } from './phone';
import { expect, followLink, openPage, signIn, stopClock, test } from './walk';

const keyboardHeight = 300;

/** Plays an open or closed keyboard: Android makes the web view lower, an iPhone covers its lower part. */
async function switchKeyboard(page: Page, isOpen: boolean, platform = 'android'): Promise<void> {
  const report = (event: string) =>
    page.evaluate(([event, keyboardHeight]) => dispatchEvent(Object.assign(new Event(event), { keyboardHeight })), [
      event,
      keyboardHeight,
    ] as const);
  await report(isOpen ? 'keyboardWillShow' : 'keyboardWillHide');
  if (platform === 'android') {
    const { width, height } = page.viewportSize()!;
    await page.setViewportSize({ width, height: height + (isOpen ? -keyboardHeight : keyboardHeight) });
  }
  await report(isOpen ? 'keyboardDidShow' : 'keyboardDidHide');
}

/** Adds an iPhone's keyboard plugin, which only reports the keyboard. */
async function playIphone(page: Page) {
  const phone = await playPhone(page, { platform: 'ios' });
  await page.addInitScript(() => {
    const methods = [{ name: 'setAccessoryBarVisible', rtype: 'promise' }];
    const { Capacitor } = globalThis as unknown as { Capacitor: { PluginHeaders: object[]; Plugins: object } };
    Capacitor.PluginHeaders.push({ name: 'Keyboard', methods });
    Capacitor.Plugins = { Keyboard: { getResizeMode: async () => ({ mode: 'none' }) } };
  });
  return phone;
}

test('a field stays visible when the keyboard opens', async ({ page }) => {
  await playPhone(page);
  await openPage(page, '/sign-up');
  await page.setViewportSize({ width: 320, height: 568 });
  const mail = page.getByLabel('Correo Electrónico');
  await mail.click();
  await switchKeyboard(page, true);
  await expect(mail).toBeInViewport({ ratio: 0.9 });
});

test.describe('an iPhone', () => {
  test.use({ userAgent: devices['iPhone 14'].userAgent });

  const getBottom = (page: Page) =>
    page.evaluate(() => document.querySelector('ion-app')!.getBoundingClientRect().bottom);

  test('keeps the bar above the keyboard, and shows the tabs again after it was turned', async ({ page }) => {
    const phone = await playIphone(page);
    await openPage(page, '/app/search');
    await expect.poll(phone.asked).toContain('setAccessoryBarVisible');
    for (const [width, height] of [
      [390, 844],
      [844, 390],
    ]) {
      await page.setViewportSize({ width, height });
      await switchKeyboard(page, true, 'ios');
      await expect(page.getByRole('tab')).toHaveCount(0);
      expect(await getBottom(page)).toBe(height - keyboardHeight);
      await switchKeyboard(page, false, 'ios');
      await expect(page.getByRole('tab')).toHaveCount(5);
      expect(await getBottom(page)).toBe(height);
    }

    // The report that the keyboard closes may get lost.
    await page.getByRole('searchbox').click();
    await switchKeyboard(page, true, 'ios');
    await expect(page.getByRole('tab')).toHaveCount(0);
    await page.getByRole('button', { name: 'Volver' }).focus();
    await expect(page.getByRole('tab')).toHaveCount(5);
  });

  test('shows the field above the keyboard, and uses the whole screen after it, reported or not', async ({ page }) => {
    const phone = await playIphone(page);
    await openPage(page, '/sign-up');
    await page.setViewportSize({ width: 320, height: 568 });
    await expect.poll(phone.asked).toContain('setAccessoryBarVisible');
    // While Ionic scrolls to the field, a copy follows it.
    const mail = page.getByLabel('Correo Electrónico').first();
    await mail.click();
    await switchKeyboard(page, true, 'ios');
    const getFieldBottom = () => mail.evaluate((field) => Math.floor(field.getBoundingClientRect().bottom));
    await expect.poll(getFieldBottom).toBeLessThanOrEqual(568 - keyboardHeight);
    // Ionic may focus the field again at the end of its scroll.
    await expect(async () => {
      await page.evaluate(() => (document.activeElement as HTMLElement).blur());
      await expect.poll(() => getBottom(page), { timeout: 2000 }).toBe(568);
    }).toPass();
  });

  test('shows the last field of a form above its buttons', async ({ page }) => {
    const phone = await playIphone(page);
    await openPage(page, '/login');
    await signIn(page, 'gerente');
    await page.waitForURL('/app/home');
    await followLink(page, '/app/sales/quotation-edit/2');
    await page.locator('app-order-line-card .name').click();
    const form = page.locator('app-product-edit');
    const total = form.getByLabel('SubTotal').first();
    await expect(total).toHaveValue('1152');
    await expect.poll(phone.asked).toContain('setAccessoryBarVisible');
    await stopClock(page);
    await total.tap();
    await switchKeyboard(page, true, 'ios');
    // Meanwhile, Ionic moves the field once more.
    await page.clock.runFor(1000);
    const save = form.getByRole('button', { name: 'GUARDAR' });
    const getOverlap = async () => {
      const [field, button] = [(await total.boundingBox())!, (await save.boundingBox())!];
      return field.y + field.height - button.y;
    };
    await expect.poll(getOverlap).toBeLessThanOrEqual(0);
  });
});
