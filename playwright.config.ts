import { defineConfig, devices } from '@playwright/test';

/** How long anything may take that a user waits for: the machine may be busy with much else. */
const patience = 30_000;

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results/walks',
  fullyParallel: true,
  timeout: 6 * patience,
  expect: { timeout: patience },
  // A fault in what all share would be told by each walk, after as long a wait.
  maxFailures: 10,
  forbidOnly: !!process.env['CI'],
  reporter: [['list'], ['json', { outputFile: 'test-results/walks.json' }]],
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    locale: 'es-ES',
    timezoneId: 'Europe/Madrid',
    actionTimeout: patience,
    navigationTimeout: patience,
    // Nobody taps as fast as a walk: on a quick machine it would tap what is still unfolding.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    // Filming each walk would take a quarter of the machine's time.
    trace: { mode: 'retain-on-failure', screenshots: false },
    launchOptions: {
      executablePath: process.env['CHROMIUM'],
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
