import { defineConfig } from 'vitest/config';
import base from './vitest-base.config';

// The tests that run in Node. `ng test` runs the app's unit tests, Playwright the walks.
export default defineConfig({
  test: {
    ...base.test,
    include: ['demo/**/*.test.ts', 'tools/**/*.test.ts'],
    reporters: ['default', 'json'],
    outputFile: { json: 'test-results/node.json' },
  },
});
