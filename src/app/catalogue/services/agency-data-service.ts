import { Injectable } from '@angular/core';
import { toRecords } from '../../core/server/read-answer';
import { CatalogueDataService } from './catalogue-data-service';
import { encodeQuery } from './catalogue-query';
import { AgencyRecord } from './catalogue-records';
import { AgencyViewFields } from './field-tables';

/** Travel agencies. */
@Injectable({ providedIn: 'root' })
export class AgencyDataService extends CatalogueDataService<AgencyRecord> {
  protected readonly kind = {
    model: 'travel.agency',
    route: '/app/agency',
    fields: { pager: [], agency: AgencyViewFields },
    part: 'agency',
    view: '/app/agency/agency-view',
  };

  readonly getListAgency = this.list('/app/agencies');

  readonly getImgAgency = this.getImg;

  /** Name and type alone, without counting a view. */
  async getAgencyBasicInfo(id: number): Promise<AgencyRecord | undefined> {
    const form = encodeQuery({ fields: { pager: [], agency: ['id', 'name', 'agency_type'] } });
    const { agency } = await this.odoo.sendRequestNormal<{ agency: unknown }>(`/app/agency/${id}`, form);
    return toRecords<AgencyRecord>(agency)[0];
  }

  getImgCover(id: number): string {
    return this.srvPicture.getImageURL(id, 'travel.agency', 'cover_image');
  }
}
