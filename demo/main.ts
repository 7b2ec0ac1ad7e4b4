import { accounts } from './data/people';
import { DemoOptions, startDemo } from './start-demo';

/** Starts the server on the given port, or on the next free one. */
async function startOnFreePort(options: DemoOptions): ReturnType<typeof startDemo> {
  try {
    return await startDemo(options);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
    return startOnFreePort({ ...options, port: options.port + 1 });
  }
}

const options = { port: Number(process.env['PORT'] ?? 8100), app: process.argv[2] ?? 'dist/app', record: false };
void startOnFreePort(options).then(({ address, sessions }) => {
  // With live reload, Angular serves the app and prints the address. This server would show the last build.
  if (!process.env['LIVE_RELOAD']) console.log(`\nThe app is at ${address}`);
  console.log('\nSign in as (the password is the same word):');
  for (const { login, about } of accounts) {
    console.log(`  ${login.padEnd(10)}${about}`);
  }
  sessions.onResetLink = (link) => console.log(`\nThe link to set a new password: ${link}`);
});
