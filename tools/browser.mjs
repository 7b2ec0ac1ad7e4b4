import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from '@playwright/test';
import { run } from './lib.mjs';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

const onPath = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find(existsSync);

/** The Chromium that the walks run in: the machine's own, else one that Playwright or the system can install. */
export async function findBrowser() {
  const found = () => process.env.CHROMIUM ?? onPath() ?? [chromium.executablePath()].find(existsSync);
  if (found()) return found();
  await run('npx', ['playwright', 'install', 'chromium']).catch(async () => {
    const prefix = process.getuid?.() === 0 ? [] : ['sudo'];
    for (const command of ['update', 'install -y chromium']) {
      const [first, ...rest] = [...prefix, 'apt-get', ...command.split(' ')];
      await run(first, rest);
    }
  });
  if (!found()) throw new Error('No Chromium here: install one, or name it in the variable CHROMIUM.');
  return found();
}
