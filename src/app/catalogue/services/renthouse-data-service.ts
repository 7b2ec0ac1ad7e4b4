import { Injectable } from '@angular/core';
import { fields } from '../../core/server/field-list';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord } from './catalogue-records';

/** Houses to rent. */
@Injectable({ providedIn: 'root' })
export class RenthouseDataService extends CatalogueDataService<OfferRecord> {
  protected readonly kind = productKind('/app/renthouse/renthouse-view');

  readonly getListRenthouses = this.list('/app/rent_houses', {
    brand: 'always',
    keys: fields('rent_house_people rooms_number rooms_services checkin checkout origin_rent_house'),
  });

  getImgRenthouseRoom(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, 'rent.house.room', 'image_medium', width, height);
  }
}
