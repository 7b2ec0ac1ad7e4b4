import { test as base } from '@playwright/test';
import { startDemo } from '../demo/start-demo';

export type Demo = Awaited<ReturnType<typeof startDemo>>;

/** Each walk has a demo server of its own, whose answers it can change and whose requests it can read. */
export const test = base.extend<{ app: string; demo: Demo }>({
  app: ['dist/app', { option: true }],
  demo: async ({ app }, use) => {
    const demo = await startDemo({ port: 0, app });
    await use(demo);
    await demo.close();
  },
  baseURL: async ({ demo }, use) => use(demo.address),
});

export { expect } from '@playwright/test';
