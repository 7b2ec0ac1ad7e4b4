import { toDataUrl } from './data-url';

/** Two megapixels are more than a phone shows, and a larger photo would take minutes to upload. */
const maxPixels = 2_000_000;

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
  return toDataUrl(await shrink(await response.blob()));
}

/** Scales a large photo down. The camera plugin can't do that in a browser. */
async function shrink(photo: Blob): Promise<Blob> {
  const image = new Image();
  image.src = URL.createObjectURL(photo);
  try {
    await image.decode();
    const { naturalWidth: width, naturalHeight: height } = image;
    const scale = Math.sqrt(maxPixels / (width * height));
    if (scale >= 1) return photo;
    const canvas = document.createElement('canvas');
    canvas.width = Math.round(width * scale);
    canvas.height = Math.round(height * scale);
    canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
    // Only PNG can be transparent.
    const type = photo.type === 'image/png' ? photo.type : 'image/jpeg';
    const scaled = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, 0.85));
    return scaled && scaled.size < photo.size ? scaled : photo;
  } catch {
    // The server may know a format that the phone can't show.
    return photo;
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
