import { defineConfig } from 'vitest/config';
import base from './vitest-base.config';

// What runs in Node; the app's own tests run through Angular's builder, the walks through Playwright.
export default defineConfig({
  test: {
    ...base.test,
    include: ['demo/**/*.test.ts', 'tools/**/*.test.ts'],
    reporters: ['default', 'json'],
    outputFile: { json: 'test-results/node.json' },
  },
});
