/*
 * Loads agencies for lists and views, and the addresses of their pictures. The inherited methods
 * do most of the work, guided by the description of model, route, fields and view. A separate,
 * smaller request serves callers that need no more than the name and type of an agency.
 */
import { Injectable } from '@angular/core';
import { toRecords } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { CatalogueDataService } from './catalogue-data-service';
import { encodeQuery } from './catalogue-query';
import { CatalogueRecord, OfferPlaceRecord, SellerRecord } from './catalogue-records';
import { AgencyViewFields } from './field-tables';

export interface AgencyCard extends OfferPlaceRecord {
  /** "agent" or "agency". */
  agency_type: string | false;
}

type Names = { id: number; name: string }[];

export interface AgencyRecord extends CatalogueRecord {
  display_name: string;
  agency_type: string | false;
  /** Code for the number of employees. */
  size: string | false;
  street: string | false;
  street2: string | false;
  state_id: Many2onePair | false;
  country_id: Many2onePair | false;
  /** May contain several numbers, separated by commas. */
  phone: string | false;
  fax: string | false;
  email: string | false;
  website: string | false;
  facebook: string | false;
  linked_in: string | false;
  twitter: string | false;
  instagram: string | false;
  youtube: string | false;
  admin_user_agency_id: SellerRecord['admin_user_agency_id'];
  specialization_ids: Names;
  /** Where the agency works. */
  country_ids: Names;
  zone_ids: Names;
  destiny_ids: Names;
}

@Injectable({ providedIn: 'root' })
export class AgencyDataService extends CatalogueDataService<AgencyCard, AgencyRecord> {
  /**
   * Spelled out in full, unlike the products, which get theirs from productKind: agencies have a
   * model and a route of their own, and the record stands under "agency" in the answer. The key in
   * fields and the value of part must therefore agree.
   */
  protected readonly kind = {
    model: 'travel.agency',
    route: '/app/agency',
    fields: { pager: [], agency: AgencyViewFields },
    part: 'agency',
    view: '/app/agency/agency-view',
  };

  /**
   * Passes no brand rule, unlike the lists of products.
   */
  readonly getListAgency = this.list('/app/agencies');

  readonly getImgAgency = this.getImg;

  /** Reads only name and type, and doesn't count a view. */
  async getAgencyBasicInfo(id: number): Promise<Pick<AgencyRecord, 'id' | 'name' | 'agency_type'> | undefined> {
    // The key "agency" in the fields is also the one under which the answer holds the record.
    const form = encodeQuery({ fields: { pager: [], agency: ['id', 'name', 'agency_type'] } });
    const { agency } = await this.odoo.sendRequestNormal<{ agency: unknown }>(`/app/agency/${id}`, form);
    // The answer is converted to a list first, so an agency that isn't found gives undefined and
    // no error.
    return toRecords<AgencyRecord>(agency)[0];
  }

  /**
   * The model has to match the one in kind, as the id is looked up in it.
   */
  getImgCover(id: number): string {
    return this.srvPicture.getImageURL(id, 'travel.agency', 'cover_image');
  }
}
