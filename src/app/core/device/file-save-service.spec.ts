import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import 'fake-indexeddb/auto';
import { FileSaveService } from './file-save-service';

it('writes into the documents folder alone, and tells when no app could open the file', async () => {
  // The plugins find no phone: files land in the browser's store, and nothing opens them.
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  const files = new FileSaveService();
  await expect(files.saveandOpenFile(new Blob(['old']), 'report.pdf')).rejects.toThrow('not implemented');
  await expect(files.saveandOpenFile(new Blob(['%PDF']), '../other\\report.pdf')).rejects.toThrow('not implemented');

  const { data } = await Filesystem.readFile({ path: 'report.pdf', directory: Directory.Documents });
  expect(atob(data as string)).toBe('%PDF');
  vi.restoreAllMocks();
});
