import { defineConfig, devices } from '@playwright/test';
import { shiftClock } from './e2e/clock';
import { findInstalled } from './tools/installed-browser.cjs';

// All walks begin at the same time on any computer: some depend on the day, the hour or the time zone.
const timezoneId = 'Europe/Madrid';
process.env['TZ'] = timezoneId;
shiftClock(Date.parse('2026-12-28T10:00+01:00') - Date.now());

/** The limit of a single wait. Generous, because the machine may be busy. */
const patience = 30_000;

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results/walks',
  fullyParallel: true,
  timeout: 6 * patience,
  expect: { timeout: patience },
  // `npm test` names the walks that passed only the second time.
  retries: 1,
  // Beside the other walks, whose load may have caused the failure, a walk could fail again.
  retryStrategy: 'isolated',
  // A fault in shared code would fail every walk, each after the full wait.
  maxFailures: 10,
  forbidOnly: !!process.env['CI'],
  reporter: [['list'], ['json', { outputFile: 'test-results/walks.json' }]],
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    locale: 'es-ES',
    timezoneId,
    actionTimeout: patience,
    navigationTimeout: patience,
    // Walks tap faster than users and would hit elements that are still moving.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    // A trace of each walk would take a tenth of the machine's time.
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: findInstalled(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
