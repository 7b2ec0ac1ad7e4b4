import { devices, Page } from '@playwright/test';
import { playPhone } from './phone';
import { expect, openPage, test } from './walk';

/** Plays an open or closed keyboard, which makes the page lower. */
async function switchKeyboard(page: Page, isOpen: boolean, width: number, height: number): Promise<void> {
  const report = (event: string) => page.evaluate((event) => dispatchEvent(new Event(event)), event);
  await report(isOpen ? 'keyboardWillShow' : 'keyboardWillHide');
  await page.setViewportSize({ width, height: isOpen ? height - 300 : height });
  await report(isOpen ? 'keyboardDidShow' : 'keyboardDidHide');
}

test('a field stays visible when the keyboard opens', async ({ page }) => {
  await playPhone(page);
  await openPage(page, '/sign-up');
  const [width, height] = [320, 568];
  await page.setViewportSize({ width, height });
  const mail = page.getByLabel('Correo Electrónico');
  await mail.click();
  await switchKeyboard(page, true, width, height);
  await expect(mail).toBeInViewport({ ratio: 0.9 });
});

test.describe('an iPhone', () => {
  test.use({ userAgent: devices['iPhone 14'].userAgent });

  test('keeps the bar above the keyboard, and shows the tabs again after it was turned', async ({ page }) => {
    const phone = await playPhone(page, { platform: 'ios' });
    await page.addInitScript(() => {
      const methods = [{ name: 'setAccessoryBarVisible', rtype: 'promise' }];
      const { Capacitor } = globalThis as unknown as { Capacitor: { PluginHeaders: object[]; Plugins: object } };
      Capacitor.PluginHeaders.push({ name: 'Keyboard', methods });
      Capacitor.Plugins = { Keyboard: { getResizeMode: async () => ({ mode: 'native' }) } };
    });
    await openPage(page, '/app/search');
    await expect.poll(phone.asked).toContain('setAccessoryBarVisible');
    for (const [width, height] of [
      [390, 844],
      [844, 390],
    ]) {
      await page.setViewportSize({ width, height });
      await switchKeyboard(page, true, width, height);
      await expect(page.getByRole('tab')).toHaveCount(0);
      await switchKeyboard(page, false, width, height);
      await expect(page.getByRole('tab')).toHaveCount(5);
    }
  });
});
