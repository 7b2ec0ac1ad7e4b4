// Everything that must hold before a change lands: style, types, build, unit tests, walks in a browser.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { install, main, run } from './lib.mjs';

const reports = 'test-results';
const firstLoadLimit = { raw: 900_000, compressed: 260_000 };

main(async () => {
  await install();
  rmSync(reports, { recursive: true, force: true });
  mkdirSync(reports);

  await run('npx', ['prettier', '--check', '--log-level', 'warn', '.']);
  await run('npx', ['eslint', '--max-warnings', '0', '.']);
  await run('npx', ['tsc', '-p', 'tsconfig.node.json']);
  await run('npx', ['ng', 'build']);
  checkFirstLoad();

  await run('npx', ['ng', 'test', '--watch=false']);
  await run('npx', ['vitest', 'run']);
  await run('npx', ['ng', 'build', '--configuration', 'bench']);
  const { findBrowser } = await import('./browser.mjs');
  await run('npx', ['playwright', 'test'], { env: { ...process.env, CHROMIUM: await findBrowser() } });

  const passed = report('unit').numPassedTests + report('node').numPassedTests + report('walks').stats.expected;
  console.log(`\n${passed} passed, 0 failed`);
});

const report = (name) => JSON.parse(readFileSync(`${reports}/${name}.json`, 'utf8'));

/** What a phone reads before the first page shows: the files that index.html names. */
function checkFirstLoad() {
  const page = readFileSync('dist/app/index.html', 'utf8');
  const files = new Set([...page.matchAll(/(?:src|href)="([^"/]+\.(?:js|css))"/g)].map(([, file]) => file));
  const contents = [...files].map((file) => readFileSync(`dist/app/${file}`));
  const size = (list) => list.reduce((sum, content) => sum + content.length, 0);
  const raw = size(contents);
  const compressed = size(contents.map((content) => gzipSync(content)));
  console.log(`First load: ${raw} bytes in ${files.size} files, ${compressed} compressed.`);
  if (!files.size || raw > firstLoadLimit.raw || compressed > firstLoadLimit.compressed) {
    throw new Error('The first load is larger than a phone should wait for.');
  }
}
