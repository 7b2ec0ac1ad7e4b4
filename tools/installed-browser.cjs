const { existsSync } = require('node:fs');
const { delimiter, join } = require('node:path');
const { chromium } = require('@playwright/test');

/** The headless shell first: it has no window to draw, so the walks need half the time. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

const onPath = () => {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
};

/** Returns the path of an installed Chromium. In CommonJS, because Playwright's configuration can't import modules. */
exports.findInstalled = () => process.env.CHROMIUM || onPath() || [chromium.executablePath()].find(existsSync);
