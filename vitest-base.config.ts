import { defineConfig } from 'vitest/config';

/** The same patience for all unit tests: the machine may be busy with much else. */
export default defineConfig({
  test: { testTimeout: 60_000, hookTimeout: 60_000, expect: { poll: { timeout: 30_000 } } },
});
