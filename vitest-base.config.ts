import { defineConfig } from 'vitest/config';

/** Generous timeouts for all unit tests, because the machine may be busy. */
export default defineConfig({
  test: { testTimeout: 60_000, hookTimeout: 60_000, expect: { poll: { timeout: 30_000 } } },
});
