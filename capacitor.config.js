// Capacitor's command line reads its settings only from this file. `npm run phone` passes them in the environment and
// keeps them in dist for other commands, such as `npx cap copy android`.
const { existsSync, readFileSync } = require('node:fs');

module.exports = JSON.parse(process.env.CAPACITOR_CONFIG ?? readFileSync(keptSettings(), 'utf8'));

/** The settings of the project that the command names, or else of the only one. Two can belong to different editions. */
function keptSettings() {
  const platforms = ['android', 'ios'];
  const named = platforms.filter((platform) => process.argv.includes(platform));
  const files = (named.length ? named : platforms).map((platform) => `dist/${platform}.json`).filter(existsSync);
  if (files.length !== 1) throw new Error('Name a project that `npm run phone` has created: `npx cap sync android`.');
  return files[0];
}
