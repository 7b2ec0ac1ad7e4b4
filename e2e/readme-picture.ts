// Makes the README's picture: four pages of dist/app side by side.
import { chromium } from '@playwright/test';
import { startDemo } from '../demo/start-demo';
import { findBrowser } from '../tools/browser.mjs';
import { staySignedIn } from './stay-signed-in';
import { expect, openPage } from './walk';

/** `shown` appears when the page has its data. */
const pages = [
  { path: '/app/home', shown: 'Transportes Populares' },
  { path: '/app/lodging/lodging-view/2', shown: 'Desde: $124.00' },
  { path: '/app/chat/communication-messenger', tap: 'Luis Carrasco', shown: 'Apuntado. ¡Gracias!' },
  { path: '/app/sales/opportunitys', shown: '$8,400.00' },
];

async function main(): Promise<void> {
  const demo = await startDemo({ port: 0, app: 'dist/app' });
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'es-ES' };
  const page = await browser.newPage({ ...phone, baseURL: demo.address, reducedMotion: 'reduce' });
  await staySignedIn(page, 'gerente');

  const pictures: string[] = [];
  for (const { path, tap, shown } of pages) {
    await openPage(page, path);
    // Android's font, if the computer has it.
    await page.addStyleTag({ content: ':root { --ion-font-family: Roboto, sans-serif !important }' });
    if (tap) await page.getByText(tap, { exact: true }).click();
    await page.getByText(shown).first().waitFor();
    await expect(page.locator('ion-loading, ion-spinner[aria-label]:visible')).toHaveCount(0);
    // Pictures outside the screen load only after scrolling.
    await page.waitForFunction(
      () =>
        document.getAnimations().every(({ playState }) => playState !== 'running') &&
        [...document.images].every((image) => {
          const { top, left } = image.getBoundingClientRect();
          return image.complete || top > innerHeight || left > innerWidth || !image.checkVisibility();
        }),
    );
    pictures.push((await page.screenshot()).toString('base64'));
  }

  const sheet = await browser.newPage({ viewport: { width: 1620, height: 844 } });
  await sheet.setContent(`
    <style>
      body { display: flex; justify-content: space-between; margin: 0 }
      img { box-sizing: border-box; border: 1px solid #8888; border-radius: 28px }
    </style>
    ${pictures.map((picture) => `<img src="data:image/png;base64,${picture}">`).join('')}
  `);
  await sheet.screenshot({ path: 'resources/pages.webp', type: 'webp', quality: 80, omitBackground: true });
  await browser.close();
  await demo.close();
}

void main();
