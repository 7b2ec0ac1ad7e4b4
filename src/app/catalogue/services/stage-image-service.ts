/*
 * Builds the address of a travel stage's picture from the record's id and passes an optional size
 * on to `PictureService`.
 */
import { inject, Injectable } from '@angular/core';
import { PictureService } from '../../core/device/picture-service';

@Injectable({ providedIn: 'root' })
export class StageImageService {
  private readonly srvPicture = inject(PictureService);

  getImg(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, 'travel.stage', 'image', width, height);
  }
}
