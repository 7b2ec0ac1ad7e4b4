// Measures how long the app takes to show its first card, compared with the first text of a blank app (e2e/blank), on a
// slow phone with an empty cache. Fails when a user would notice the difference. Needs dist/app and dist/blank, both
// built by `npm run build`.
import { readFileSync } from 'node:fs';
import { Browser, chromium, devices } from '@playwright/test';
import { startDemo } from '../demo/start-demo';
import { findBrowser } from '../tools/browser.mjs';

const SLOWDOWN = 4;
const ROUNDS = 31;
const LIMIT = 1.9;

/** Opens an app with an empty cache and returns the milliseconds until the text is visible. */
async function measure(browser: Browser, address: string, text: string): Promise<number> {
  const context = await browser.newContext({ ...devices['Pixel 7'], viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page.addInitScript((text) => {
    const clock = {
      look() {
        const path = `//*[normalize-space(text())="${text}"]`;
        const { singleNodeValue } = document.evaluate(path, document, null, XPathResult.FIRST_ORDERED_NODE_TYPE);
        const element = singleNodeValue as Element | null;
        // An element that exists before a frame is drawn is on the screen when the next task runs.
        if (element?.checkVisibility({ opacityProperty: true, visibilityProperty: true })) {
          setTimeout(() => console.log('drawn', performance.now()));
        } else requestAnimationFrame(() => clock.look());
      },
    };
    requestAnimationFrame(() => clock.look());
  }, text);
  const drawn = page.waitForEvent('console', (message) => message.text().startsWith('drawn'));
  await page.goto(address, { waitUntil: 'commit' });
  const time = Number((await drawn).text().split(' ')[1]);
  await context.close();
  return time;
}

const median = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)];

async function main(): Promise<void> {
  const blank = {
    demo: await startDemo({ port: 0, app: 'dist/blank' }),
    text: 'Nothing here yet',
    times: [] as number[],
  };
  // The destination that the demo server recommends first.
  const ours = { demo: await startDemo({ port: 0, app: 'dist/app' }), text: 'Valladolid', times: [] as number[] };
  // Real pictures are photos. The demo server's SVG drawings would take much longer to render.
  const photo = { type: 'image/png', content: readFileSync('src/assets/imgs/slide_image_error.png') };
  ours.demo.faults.next(/^\/web\/image\//, { answer: photo, times: Infinity });
  const browser = await chromium.launch({
    executablePath: await findBrowser(),
    // Playwright asks for the source line of each call. Without this flag, the browser would parse the whole app a
    // second time to find it.
    args: ['--js-flags=--no-enable-lazy-source-positions'],
  });
  for (let round = 0; round < ROUNDS; round++) {
    for (const { demo, text, times } of [blank, ours]) times.push(await measure(browser, demo.address, text));
  }
  await browser.close();
  await Promise.all([blank.demo.close(), ours.demo.close()]);

  const [blankTime, ourTime] = [median(blank.times), median(ours.times)];
  const ratio = ourTime / blankTime;
  console.log(`First text of a blank app: ${blankTime.toFixed(0)} ms. Our first card: ${ourTime.toFixed(0)} ms`);
  console.log(`That is ${ratio.toFixed(2)} times as long (at most ${LIMIT})`);
  if (ratio > LIMIT) process.exitCode = 1;
}

void main();
