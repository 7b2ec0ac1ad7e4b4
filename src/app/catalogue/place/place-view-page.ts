/*
 * Shows a place with its address, classification and the offers related to it. The base class
 * loads the record through `getData`, and the methods here turn it into subtitles, counts and
 * rows. Linked records are reduced to their names by `nameOf`, while codes are translated by
 * `codeRow`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { addressLine } from '../../core/language/address-line';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { OfferCount, offerCounts, showsOffers } from '../cards/offer-counts';
import { CatalogueView } from '../common/catalogue-view';
import { CatalogueViewPage } from '../common/catalogue-view-page';
import { RelatedOffers } from '../common/related-offers';
import { PlaceDataService, PlaceRecord } from '../services/place-data-service';

/**
 * [4, 'Coast'] gives 'Coast'. An empty link is false and stays false, so it can be passed on as a
 * row's value.
 */
const nameOf = (pair: Many2onePair | false) => pair && pair[1];

/** A place and the offers there. */
@Component({
  selector: 'app-place-view',
  imports: [CatalogueView, RelatedOffers],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-view [view]="this"><app-related-offers [view]="this" /></app-catalogue-view>',
})
export class PlaceViewPage extends CatalogueViewPage<PlaceRecord> {
  private readonly translate = inject(TranslateService);
  protected readonly getData = inject(PlaceDataService);
  readonly icon = 'places-custom';
  override readonly socialModel = 'travel.place';
  override readonly hasQr = false;

  subtitles({ destiny_id, country_id }: PlaceRecord): (string | false | undefined)[] {
    return [nameOf(destiny_id), nameOf(country_id)];
  }

  override counts(record: PlaceRecord): OfferCount[] {
    // Where offers aren't shown, an empty list leaves the counts out as well.
    return showsOffers() ? offerCounts(record) : [];
  }

  rows(record: PlaceRecord): RecordRow[] {
    return [
      { label: 'PROFILE_VIEW_LABEL_ADDRESS', value: addressLine(record), optional: true },
      { label: 'PROFILE_VIEW_LABEL_ZONE', value: nameOf(record.zone_id) },
      { label: 'PELARIN_PRODUCT_LABEL_DESTINY', value: nameOf(record.destiny_id) },
      { label: 'PELARIN_PLACES_LABEL_CATEGORY', value: nameOf(record.resource_category_id) },
      this.codeRow('PELARIN_PLACES_LABEL_ZONEE', record.zoning),
      this.codeRow('PELARIN_PLACES_LABEL_SOCIALVALUE', record.social_value),
      { label: 'PELARIN_PLACES_LABEL_ESTRUC', value: nameOf(record.architectural_structure_id) },
    ];
  }

  /** Shows a code without a translation as it is. */
  private codeRow(label: string, code: string | false): RecordRow {
    // The label doubles as the prefix: 'PELARIN_PLACES_LABEL_ZONEE' and 'urban' give
    // 'PELARIN_PLACES_LABEL_ZONEE_URBAN'. `String` is needed because an empty code is false, which
    // has no `toUpperCase`.
    const key = `${label}_${String(code).toUpperCase()}`;
    const text = this.translate.instant(key);
    // `instant` returns the key itself if it finds no translation. An empty code thus ends up as
    // false again, unless a key ending in '_FALSE' is translated.
    return { label, value: text === key ? code : text };
  }
}
