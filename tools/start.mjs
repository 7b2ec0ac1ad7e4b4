// Builds the app and starts the demo server with it.
import { install, main, run } from './lib.mjs';

main(async () => {
  await install();
  await run('npx', ['ng', 'build']);
  await run('npx', ['tsx', 'demo/main.ts']);
});
