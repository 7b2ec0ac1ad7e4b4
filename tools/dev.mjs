// Serves the app with live reload, and starts the demo server behind it.
import { install, main, run } from './lib.mjs';

main(async () => {
  await install();
  const env = { ...process.env, PORT: process.env.PORT ?? '8100' };
  await Promise.race([
    run('npx', ['tsx', 'watch', 'demo/main.ts'], { env }),
    run('npx', ['ng', 'serve', '--open'], { env }),
  ]);
});
