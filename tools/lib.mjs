import { execFile, spawn } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';

const shell = process.platform === 'win32';
const executeFile = promisify(execFile);
/** On Windows, npm and npx need a shell. Given the arguments as a list, Node would join them without quotes. */
const forShell = (command, args) =>
  shell ? [[command, ...args.map((arg) => `"${arg}"`)].join(' '), []] : [command, args];

export const root = dirname(dirname(fileURLToPath(import.meta.url)));
process.chdir(root);

// Makes Angular join the scripts of the first load into one file. A phone loads the eighty single ones clearly slower.
process.env.NG_BUILD_OPTIMIZE_CHUNKS ??= '1';

/** Runs a command with its output on the screen; rejects when it fails. */
export function run(command, args, options = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(...forShell(command, args), { stdio: 'inherit', shell, ...options });
    child.on('error', reject);
    child.on('exit', (code) => (code === 0 ? resolve() : reject(new Error(`${command} ${args.join(' ')} failed.`))));
  });
}

/** Runs a command and returns its output. When the command fails, the error contains the output. */
export async function execute(command, args, options) {
  try {
    return await executeFile(...forShell(command, args), { shell, maxBuffer: Infinity, ...options });
  } catch (error) {
    error.message += `\n${error.stdout}`;
    throw error;
  }
}

/** Runs commands in parallel and prints each result in one piece. Rejects after the last one when any has failed. */
export async function runTogether(commands) {
  const start = Date.now();
  const failed = [];
  await Promise.all(
    commands.map(async (command) => {
      const [file, ...args] = command.split(' ');
      const ended = await execute(file, args).catch((error) => error);
      const isFailure = ended instanceof Error;
      if (isFailure) failed.push(command);
      const seconds = Math.round((Date.now() - start) / 1000);
      console.log(`\n${isFailure ? '✗' : '✓'} ${command} (${seconds} s)`);
      const output = isFailure ? ended.message : ended.stderr;
      if (output.trim()) console.log(output.trim());
    }),
  );
  if (failed.length) throw new Error(`${failed.join(', ')} failed.`);
}

/** Installs the packages when there are none, or when the lock file has changed since. */
export async function install() {
  const installed = 'node_modules/.package-lock.json';
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return;
  // With a Node that is too old, npm would leave out packages, and they would still be missing after an update of Node.
  await run('npm', ['ci', '--engine-strict', '--no-audit', '--no-fund']);
}

/** Runs a script. An error ends it with a single line, because the failed command has printed the details. */
export async function main(task) {
  try {
    await task();
  } catch (error) {
    console.error(`\n${error.message}`);
    process.exit(1);
  }
}
