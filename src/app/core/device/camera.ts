import type { MediaResult } from '@capacitor/camera';
import { toDataUrl } from './data-url';

/** Two megapixels are more than a phone shows, and a larger photo would take minutes to upload. */
const maxPixels = 2_000_000;

/** Rejects when the user cancels. A browser uses a file input. */
export async function takePhoto(quality: number, canEdit: boolean): Promise<MediaResult> {
  const { Camera } = await import('@capacitor/camera');
  return Camera.takePhoto({ quality, editable: canEdit ? 'in-app' : 'no', webUseInput: true });
}

/** Like `takePhoto`, for a photo from the gallery. */
export async function choosePhoto(quality: number): Promise<MediaResult> {
  const { Camera } = await import('@capacitor/camera');
  const { results } = await Camera.chooseFromGallery({ quality });
  return results[0];
}

/**
 * Resolves with the photo as a data URL. If the phone can't read or show it, this returns the small JPEG that the camera
 * plugin makes of each photo.
 */
export async function readPhoto({ webPath, thumbnail }: MediaResult): Promise<string> {
  return load(webPath!).catch(() => load(`data:image/jpeg;base64,${thumbnail}`));
}

/** Rejects if the phone can't show the photo. Scales a large one down, as the camera plugin can't do that in a browser. */
async function load(url: string): Promise<string> {
  const response = await fetch(url);
  const photo = await response.blob();
  const image = new Image();
  image.src = URL.createObjectURL(photo);
  try {
    await image.decode();
    const { naturalWidth: width, naturalHeight: height } = image;
    const scale = Math.min(1, Math.sqrt(maxPixels / (width * height)));
    // Most photos of iPhones have this format. Neither Odoo nor Android's web view can read it.
    const isHeic = /hei[cf]/.test(photo.type);
    if (scale === 1 && !isHeic) return await toDataUrl(photo);
    const canvas = document.createElement('canvas');
    canvas.width = Math.round(width * scale);
    canvas.height = Math.round(height * scale);
    canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
    // Only PNG can be transparent.
    const type = photo.type === 'image/png' ? photo.type : 'image/jpeg';
    const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, 0.85));
    const isSmaller = drawn && drawn.size < photo.size;
    return await toDataUrl(isHeic || isSmaller ? drawn! : photo);
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
