import { toDataUrl } from './data-url';

/** The photo as a data URL; rejects when the user cancels. A browser asks for a file, on a phone by its camera. */
export async function takePhoto(quality: number, canEdit: boolean): Promise<string> {
  const { Camera } = await import('@capacitor/camera');
  return read(await Camera.takePhoto({ quality, editable: canEdit ? 'in-app' : 'no', webUseInput: true }));
}

/** The same for a photo of the library. */
export async function choosePhoto(quality: number): Promise<string> {
  const { Camera } = await import('@capacitor/camera');
  const { results } = await Camera.chooseFromGallery({ quality });
  return read(results[0]);
}

async function read({ webPath }: { webPath?: string }): Promise<string> {
  const response = await fetch(webPath!);
  return toDataUrl(await response.blob());
}
