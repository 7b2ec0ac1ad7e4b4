import { defineConfig } from 'vitest/config';

// Like the walks, the unit tests run in the same time zone on any computer.
process.env['TZ'] = 'Europe/Madrid';

/** Generous timeouts for all unit tests, because the machine may be busy. */
export default defineConfig({
  test: { testTimeout: 60_000, hookTimeout: 60_000, expect: { poll: { timeout: 30_000 } } },
});
