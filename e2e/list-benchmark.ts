// Checks that a list of 500 cards scrolls smoothly on a slow phone, down while it loads and back up, and that repeated
// loading doesn't leak memory. Needs dist/bench.
import { readFileSync } from 'node:fs';
import { CDPSession, chromium, devices, Page } from '@playwright/test';
import { startDemo } from '../demo/start-demo';
import { findBrowser } from '../tools/browser.mjs';

const CARDS = 500;
const SLOWDOWN = 4;
const RELOADS = 20;
/** Allows for variations of the browser itself. */
const MAX_GROWTH = 1.05;

/** Scrolls by `step` pixels in each frame: down until all cards are loaded, or up to the top when it is negative. */
async function scroll(page: Page, step: number): Promise<void> {
  await page.evaluate(
    async ([step, cards]) => {
      const content = await document.querySelector('ion-content')!.getScrollElement();
      while (step > 0 ? document.querySelectorAll('app-offer-card').length < cards : content.scrollTop > 0) {
        content.scrollTop += step;
        await new Promise(requestAnimationFrame);
      }
    },
    [step, CARDS],
  );
}

async function measureMemory(devTools: CDPSession): Promise<number> {
  await devTools.send('HeapProfiler.collectGarbage');
  const { metrics } = await devTools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'JSHeapUsedSize')!.value / 1e6;
}

async function main(): Promise<void> {
  const demo = await startDemo({ port: 0, app: 'dist/bench' });
  // Real pictures are photos. The demo server's SVG drawings would take much longer to render.
  const photo = { type: 'image/png', content: readFileSync('src/assets/imgs/slide_image_error.png') };
  demo.faults.next(/^\/web\/image\//, { answer: photo, times: Infinity });
  const offers = demo.db.model('product.template');
  for (let count = 1; count <= CARDS; count++) {
    offers.create({ service_type: 'lodging', name: `Hotel ${count}`, website_price: count, agency_id: 3 });
  }
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const page = await browser.newPage({ ...devices['Pixel 7'], viewport: { width: 390, height: 844 } });
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable');
  await page.goto(`${demo.address}/app/lodging`);
  await page.locator('app-offer-card').first().waitFor();

  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.evaluate(() => {
    const frames: number[] = [];
    Object.assign(globalThis, { frames });
    // Chromium reports each frame that takes more than 50 ms.
    new PerformanceObserver((list) =>
      frames.push(...list.getEntries().map(({ duration }) => Math.ceil(duration))),
    ).observe({ type: 'long-animation-frame' });
  });
  await scroll(page, 120);
  await scroll(page, -300);
  const frames = await page.evaluate(() => (globalThis as unknown as { frames: number[] }).frames);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  console.log(`Frames over 50 ms while ${CARDS} cards were scrolled: ${frames.join(', ') || 'none'}`);

  const memory: number[] = [];
  for (let reload = 0; reload <= RELOADS; reload++) {
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await page.waitForURL('**/app/home');
    await page.getByRole('tab', { name: 'Hoteles' }).click();
    await page.locator('app-lodging-list app-offer-card').first().waitFor();
    await scroll(page, 2000);
    memory.push(await measureMemory(devTools));
  }
  // Leave out the first half, in which the browser still compiles the code.
  const growth = memory.at(-1)! / memory[RELOADS / 2];
  console.log(`Memory after ${RELOADS} reloads: ${growth.toFixed(2)} times as much as after half of them`);
  if (frames.length || growth > MAX_GROWTH) process.exitCode = 1;
  await browser.close();
  await demo.close();
}

void main();
