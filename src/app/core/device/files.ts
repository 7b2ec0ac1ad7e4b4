import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { toDataUrl } from './data-url';

/**
 * Writes a file into the phone's documents folder, replaces one of the same name, and lets the user choose the app that
 * opens it. A browser downloads the file.
 */
export async function saveAndOpen(content: Blob, name: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return download(content, name);
  const { FileOpener } = await import('@capacitor-community/file-opener');
  const data = (await toDataUrl(content)).split(',')[1];
  const file = { path: name, data, recursive: true };
  const { uri } = await Filesystem.writeFile({ ...file, directory: Directory.Documents }).catch(() =>
    // Android refuses to replace a file from before a reinstallation, or one that another edition has saved.
    Filesystem.writeFile({ ...file, directory: Directory.Cache }),
  );
  await FileOpener.open({ filePath: uri, contentType: content.type, openWithDefault: false });
}

function download(content: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = name;
  link.click();
  // The browser reads the content after the click.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
