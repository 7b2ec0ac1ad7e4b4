// Loading the plugin on demand would delay the start.
import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import { bytesToHex, randomBytes } from '@noble/hashes/utils.js';
import { withTimeout } from '../async/with-timeout';
import { isIphone } from './app';

// The device key is a random text that only this iPhone knows. Backups contain the settings but not the file with the
// key, so nobody can read from a backup what was encrypted with the key. Android makes no backups of the app.
const file = { path: 'device-key', directory: Directory.LibraryNoCloud, encoding: Encoding.UTF8 };

/** Resolves with an empty text if there is no key or it can't be read. */
export async function readDeviceKey(): Promise<string> {
  if (!isIphone()) return '';
  // The app waits for the key when it starts.
  return withTimeout(5000, readFile(), new Error('The phone does not respond.')).catch(() => '');
}

/**
 * Creates the key unless there is one, which `readDeviceKey` may just have failed to read. Resolves with an empty text
 * if the phone can't store or read it.
 */
export async function createDeviceKey(): Promise<string> {
  if (!isIphone()) return '';
  try {
    const { size } = await Filesystem.stat(file).catch(() => ({ size: 0 }));
    if (!size) await Filesystem.writeFile({ ...file, data: bytesToHex(randomBytes(32)), recursive: true });
    // Whatever is encrypted with the key is lost if the next start can't read it.
    return await readFile();
  } catch (error) {
    console.error(error);
    return '';
  }
}

async function readFile(): Promise<string> {
  return (await Filesystem.readFile(file)).data as string;
}
