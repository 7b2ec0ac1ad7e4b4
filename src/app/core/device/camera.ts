import { toDataUrl } from './data-url';

/** Resolves with a photo as a data URL; rejects when the user cancels. A browser uses a file input. */
export async function takePhoto(quality: number, canEdit: boolean): Promise<string> {
  const { Camera } = await import('@capacitor/camera');
  return read(await Camera.takePhoto({ quality, editable: canEdit ? 'in-app' : 'no', webUseInput: true }));
}

/** Like `takePhoto`, for a photo from the gallery. */
export async function choosePhoto(quality: number): Promise<string> {
  const { Camera } = await import('@capacitor/camera');
  const { results } = await Camera.chooseFromGallery({ quality });
  return read(results[0]);
}

async function read({ webPath }: { webPath?: string }): Promise<string> {
  const response = await fetch(webPath!);
  return toDataUrl(await response.blob());
}
