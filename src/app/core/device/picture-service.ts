import { inject, Injectable } from '@angular/core';
import { withTimeout } from '../async/with-timeout';
import { LoadingService } from '../dialogs/loading-service';
import { LocalConfigService } from '../settings/local-config-service';
import { explainMissingPhoto } from './missing-photo';

const imageQuality = 75;

type Camera = typeof import('./camera');

/** Gets pictures from camera and gallery as data URLs, and builds the addresses of pictures on the server. */
@Injectable({ providedIn: 'root' })
export class PictureService {
  private readonly localConfig = inject(LocalConfigService);
  private readonly loading = inject(LoadingService);
  /** Time of the last change of a record's pictures, by "model/id". */
  private readonly renewals = new Map<string, number>();

  /** Resolves with undefined if the user cancels. If the phone refuses, also says why. */
  takeCameraPicture(quality = imageQuality, canEdit = false): Promise<string | undefined> {
    return this.getPicture(({ takePhoto }) => takePhoto(quality, canEdit));
  }

  /** Like `takeCameraPicture`, for a picture from the gallery. */
  pickGalleryPicture(quality = imageQuality): Promise<string | undefined> {
    return this.getPicture(({ choosePhoto }) => choosePhoto(quality));
  }

  /** `width` and `height` are CSS pixels. A 0 keeps the proportions. */
  getImageURL(id: number, model: string, field = 'image', width?: number, height = 0): string {
    const isPhone = devicePixelRatio > 1;
    // The server stores `image_small` with 64 pixels and `image_medium` with 128.
    const source = isPhone && field === 'image_small' ? 'image_medium' : field;
    // Phones have two or three pixels for each CSS pixel, but the server sends scaled pictures as large PNG files.
    const scale = isPhone ? 1.5 : 1;
    const isStored = width === undefined || source === 'image_medium';
    const size = isStored ? '' : `/${Math.round(width * scale)}x${Math.round(height * scale)}`;
    const renewal = this.renewals.get(`${model}/${id}`);
    const query = renewal ? `?unique=${renewal}` : '';
    return `${this.localConfig.getServer()}/web/image/${model}/${id}/${source}${size}${query}`;
  }

  /** The address of a picture on the server. No path, not even "@other.example/1", leads to another host. */
  getPathURL(path: string): string {
    return new URL(`.${path}`, this.localConfig.getServer()).href;
  }

  /** Call this after a record's pictures have changed. Changes their addresses, so that no cached picture is shown. */
  renewImages(id: number, model: string): void {
    this.renewals.set(`${model}/${id}`, Date.now());
  }

  /** The address in a style value such as "url(/web/image/travel.agency/3/cover_image)". */
  repairCoverImageUrl(style: string | false | null | undefined): string | false {
    return !!style && this.getPathURL(style.replace(/url\(|\)/gi, ''));
  }

  /** The bytes of a data URL, as base64 text. */
  subStringBase64(dataUrl: string): string {
    const mark = dataUrl.indexOf('base64,');
    return mark > 0 ? dataUrl.slice(mark + 'base64,'.length) : dataUrl;
  }

  /** Covers the page while it reads the photo, which takes up to three seconds: the user could save the form without it. */
  private async getPicture(choose: (camera: Camera) => ReturnType<Camera['takePhoto']>): Promise<string | undefined> {
    try {
      // Loaded on first use, because the start of the app needs only the addresses.
      const camera = await import('./camera');
      const photo = await choose(camera);
      void this.loading.show({ backdropDismiss: false });
      const reading = withTimeout(30_000, camera.readPhoto(photo), new Error('The photo could not be read in time.'));
      return await reading.finally(() => this.loading.hide(true));
    } catch (error) {
      const reason = explainMissingPhoto(error);
      if (reason) void this.loading.showError(reason);
      return undefined;
    }
  }
}
