// Serves the app with live reload, and starts the demo server behind it.
import { createServer } from 'node:net';
import { install, main, run } from './lib.mjs';

const findFreePort = () =>
  new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });

main(async () => {
  await install();
  // The demo server of `npm start` may be running on the usual port.
  const port = String(await findFreePort());
  await Promise.race([
    run('npx', ['tsx', 'watch', 'demo/main.ts'], { env: { ...process.env, PORT: port, LIVE_RELOAD: '1' } }),
    // Newer versions of Angular serve the app itself on `PORT`.
    run('npx', ['ng', 'serve', '--open'], { env: { ...process.env, DEMO_PORT: port } }),
  ]);
});
