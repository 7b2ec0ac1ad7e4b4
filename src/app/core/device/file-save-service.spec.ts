/*
 * Runs the real saving code with `isNativePlatform` forced to true, so files land in the browser's
 * own storage and can be read back. Opening is the last step and rejects there with "not
 * implemented", so that message also shows that writing came through before it.
 */
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { FileSaveService } from './file-save-service';

it('writes only into the documents folder, and rejects when no app can open the file', async () => {
  // In the browser the plugin writes files into IndexedDB, and no app can open them.
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  const files = new FileSaveService();
  await expect(files.saveandOpenFile(new Blob(['old']), 'report.pdf')).rejects.toThrow('not implemented');
  // Only the part after the last slash of either kind remains, "report.pdf", so this call replaces
  // the "old" of the first.
  await expect(files.saveandOpenFile(new Blob(['%PDF']), '../other\\report.pdf')).rejects.toThrow('not implemented');

  const { data } = await Filesystem.readFile({ path: 'report.pdf', directory: Directory.Documents });
  // Without an encoding, `readFile` returns base64.
  expect(atob(data as string)).toBe('%PDF');
  vi.restoreAllMocks();
});

it('saves a file in the cache if the phone refuses to replace the one in the documents folder', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  // In the browser, a folder can't be replaced.
  await Filesystem.mkdir({ path: 'sales.pdf', directory: Directory.Documents, recursive: true });
  // The folder makes the first write fail, and the second goes to the cache.
  await expect(new FileSaveService().saveandOpenFile(new Blob(['%PDF']), 'sales.pdf')).rejects.toThrow(
    'not implemented',
  );
  const { data } = await Filesystem.readFile({ path: 'sales.pdf', directory: Directory.Cache });
  expect(atob(data as string)).toBe('%PDF');
  vi.restoreAllMocks();
});
