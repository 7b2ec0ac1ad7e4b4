import { findInstalled } from './installed-browser.cjs';
import { run } from './lib.mjs';

/** Returns the path of the Chromium for the walks. Installs one through Playwright or apt when there is none. */
export async function findBrowser() {
  const isRoot = process.getuid?.() === 0;
  const asRoot = isRoot ? '' : 'sudo ';
  const download = 'npx playwright install chromium';
  const onLinux = [
    // Containers, in which everybody is root, often lack the libraries that Chromium needs.
    isRoot ? 'npx playwright install --with-deps chromium' : download,
    `${asRoot}apt-get update`,
    // Waits while the system updates packages, as a fresh Ubuntu does for some minutes.
    `${asRoot}apt-get -o DPkg::Lock::Timeout=300 install -y chromium-headless-shell`,
    // With "--with-deps", a failure of apt prevents the download.
    download,
  ];
  for (const command of process.platform === 'linux' ? onLinux : [download]) {
    if (findInstalled()) break;
    const [file, ...args] = command.split(' ');
    await run(file, args).catch(({ message }) => console.warn(message));
  }
  if (!findInstalled()) throw new Error('No Chromium here: install one, or name it in the variable CHROMIUM.');
  return findInstalled();
}
