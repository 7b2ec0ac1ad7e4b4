/*
 * Configures the shared catalogue loading for rental houses and builds the addresses of room
 * pictures. `kind` ties a house to the route of its view, and `list` makes the function that lists
 * offers from its server path. Queries and results run through the base class; only the room
 * pictures are handled here.
 */
import { Injectable } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { CatalogueDataService, productKind } from './catalogue-data-service';
import { OfferRecord, ProductRecord } from './catalogue-records';

type Names = { id: number; display_name: string }[];

export interface HouseRoomRecord {
  id: number;
  display_name: string;
  /** In US dollars. */
  price: number | false;
  /** The number of persons. */
  room_pax_id: Many2onePair | false;
  room_bed_type_ids: Names;
  room_bath_ids: Names;
  room_service_ids: Names;
  room_other_details_ids: Names;
}

export interface RenthouseRecord extends ProductRecord {
  rent_room_ids: HouseRoomRecord[];
}

@Injectable({ providedIn: 'root' })
export class RenthouseDataService extends CatalogueDataService<OfferRecord, RenthouseRecord> {
  protected readonly kind = productKind('/app/renthouse/renthouse-view');

  readonly getListRenthouses = this.list('/app/rent_houses', { brand: 'always' });

  /**
   * Rooms are records of a model of their own, so `id` is that of an entry in `rent_room_ids`, not
   * that of the house.
   */
  getImgRenthouseRoom(id: number, width?: number, height?: number): string {
    return this.srvPicture.getImageURL(id, 'rent.house.room', 'image_medium', width, height);
  }
}
