// Runs all checks that a change must pass: style, types, build, unit tests, walks in a browser.
// `npm test -- e2e/agency.test.ts` runs only the walks of that file. All options of `playwright test` are possible.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { install, main, run, runTogether } from './lib.mjs';

const reports = 'test-results';
/** In compressed bytes, with the home page and the Spanish texts. angular.json limits the uncompressed size. */
const firstLoadLimit = 307_000;

main(async () => {
  await install();
  rmSync(reports, { recursive: true, force: true });
  mkdirSync(reports);

  const builds = ['npx ng build', 'npx ng build --configuration bench'];
  const walks = process.argv.slice(2);
  if (walks.length) {
    await runTogether(builds);
    return runWalks(walks);
  }

  await runTogether([
    ...builds,
    'npx ng test --watch=false',
    'npx vitest run',
    'npx eslint --max-warnings 0 .',
    'npx prettier --check --log-level warn .',
    'npx tsc -p tsconfig.node.json',
  ]);
  checkFirstLoad();

  await runWalks();

  const { stats, suites } = report('walks');
  const passed = report('unit').numPassedTests + report('node').numPassedTests + stats.expected + stats.flaky;
  const repeated = suites.flatMap(repeatedWalks).map((walk) => `\nFailed once, then passed: ${walk}`);
  console.log(`${repeated.join('')}\n${passed} passed, 0 failed`);
});

async function runWalks(options = []) {
  // Playwright can only be imported after the installation.
  const { findBrowser } = await import('./browser.mjs');
  await findBrowser();
  await run('npx', ['playwright', 'test', '--workers=100%', ...options]);
}

const report = (name) => JSON.parse(readFileSync(`${reports}/${name}.json`, 'utf8'));

/** Lists the walks of a file, or of a group in it, that passed only the second time. */
const repeatedWalks = ({ file, specs, suites = [] }) => [
  ...specs.filter(({ tests }) => tests[0].status === 'flaky').map(({ line, title }) => `e2e/${file}:${line} ${title}`),
  ...suites.flatMap(repeatedWalks),
];

/** Measures what a phone loads before the app starts: the files that index.html names and their static imports. */
function checkFirstLoad() {
  const read = (file) => readFileSync(`dist/app/${file}`, 'utf8');
  const named = [...read('index.html').matchAll(/(?:src|href)="([^"/]+\.(?:js|css))"/g)];
  const files = new Set(named.map(([, file]) => file));
  for (const file of files) {
    for (const [, imported] of read(file).matchAll(/\b(?:from|import)"\.\/([^"]+)"/g)) files.add(imported);
  }
  const compressed = [...files].reduce((sum, file) => sum + gzipSync(read(file)).length, 0);
  console.log(`\nFirst load: ${compressed} bytes compressed, in ${files.size} files; at most ${firstLoadLimit}.`);
  if (!files.size || compressed > firstLoadLimit) {
    throw new Error('The first load is larger than a phone should wait for.');
  }
}
