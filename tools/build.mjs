// Builds the app. Passes its arguments on to Angular: `npm run build -- --configuration vostrel`.
import { install, main, run } from './lib.mjs';

main(async () => {
  await install();
  await run('npx', ['ng', 'build', ...process.argv.slice(2)]);
});
