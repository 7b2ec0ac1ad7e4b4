import { inject, Injectable } from '@angular/core';
import { LocalConfigService } from '../settings/local-config-service';
import { choosePhoto, takePhoto } from './camera';

const imageQuality = 75;

/** Takes pictures, as data URLs, and knows where those of the server are. */
@Injectable({ providedIn: 'root' })
export class PictureService {
  private readonly localConfig = inject(LocalConfigService);
  /** When the pictures of a record were replaced. */
  private readonly renewals = new Map<string, number>();

  takeCameraPicture(quality = imageQuality, canEdit = false): Promise<string> {
    return takePhoto(quality, canEdit);
  }

  pickGalleryPicture(quality = imageQuality): Promise<string> {
    return choosePhoto(quality);
  }

  /** A side of 0 follows from the other one. */
  getImageURL(id: number, model: string, field = 'image', width?: number, height = 0): string {
    const size = width === undefined ? '' : `/${width}x${height}`;
    const renewal = this.renewals.get(`${model}/${id}`);
    const query = renewal ? `?unique=${renewal}` : '';
    return `${this.localConfig.getServer()}/web/image/${model}/${id}/${field}${size}${query}`;
  }

  /** Where a picture lies whose path the server tells: never on another host, whatever the path begins with. */
  getPathURL(path: string): string {
    return new URL(`.${path}`, this.localConfig.getServer()).href;
  }

  /** To be called once a record has new pictures: at the old addresses the browser keeps the old ones. */
  renewImages(id: number, model: string): void {
    this.renewals.set(`${model}/${id}`, Date.now());
  }

  /** Takes the address out of a style value such as "url(/web/image/travel.agency/3/cover_image)". */
  repairCoverImageUrl(style: string | false | null | undefined): string | false {
    return !!style && this.getPathURL(style.replace(/url\(|\)/gi, ''));
  }

  /** The bytes of a data URL, as base64 text. */
  subStringBase64(dataUrl: string): string {
    const mark = dataUrl.indexOf('base64,');
    return mark > 0 ? dataUrl.slice(mark + 'base64,'.length) : dataUrl;
  }
}
