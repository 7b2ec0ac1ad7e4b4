import { accounts } from './data/people';
import { DemoOptions, startDemo } from './start-demo';

/** Starts the server on the given port, or on another one if that is taken. */
async function startOnFreePort(options: DemoOptions): ReturnType<typeof startDemo> {
  try {
    return await startDemo(options);
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException;
    // Windows reserves hundreds of ports at once, for example for the Android emulator. Below 1024, the user lacks a right.
    const isReserved = code === 'EACCES' && options.port >= 1024;
    if (!isReserved && code !== 'EADDRINUSE') throw error;
    return startOnFreePort({ ...options, port: isReserved ? 0 : options.port + 1 });
  }
}

const options = { port: Number(process.env['PORT'] ?? 8100), app: process.argv[2] ?? 'dist/app', record: false };
void startOnFreePort(options).then(({ address, sessions }) => {
  // With live reload, Angular serves the app and prints the address. This server would show the last build.
  // Many terminals can't open [::1] by a click.
  if (!process.env['LIVE_RELOAD']) console.log(`\nThe app is at ${address.replace('[::1]', 'localhost')}`);
  console.log('\nSign in as (the password is the same word):');
  for (const { login, about } of accounts) {
    console.log(`  ${login.padEnd(10)}${about}`);
  }
  sessions.onResetLink = (link) => console.log(`\nThe link to set a new password: ${link}`);
});
