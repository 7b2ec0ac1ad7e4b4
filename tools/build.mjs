// Builds the app. What follows the command's name goes on to the build: `npm run build -- --configuration vostrel`.
import { install, main, run } from './lib.mjs';

main(async () => {
  await install();
  await run('npx', ['ng', 'build', ...process.argv.slice(2)]);
});
