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

const found = () => process.env.CHROMIUM ?? onPath() ?? [chromium.executablePath()].find(existsSync);

/** The Chromium that the walks run in: the machine's own, else one that Playwright or the system can install. */
export async function findBrowser() {
  const asRoot = process.getuid?.() === 0 ? '' : 'sudo ';
  const ways = ['npx playwright install chromium', `${asRoot}apt-get update`, `${asRoot}apt-get install -y chromium`];
  for (const way of ways) {
    if (found()) break;
    const [command, ...args] = way.split(' ');
    await run(command, args).catch(({ message }) => console.warn(message));
  }
  if (!found()) throw new Error('No Chromium here: install one, or name it in the variable CHROMIUM.');
  return found();
}
