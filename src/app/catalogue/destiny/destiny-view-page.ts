/*
 * Describes a destination to the shared view, which receives the page itself as its input. The
 * same page goes to `RelatedOffers`, which reads its record and model to load the offers. The
 * methods only turn a record into texts, counts and rows.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RecordRow } from '../../shared/records/record-rows';
import { showShortNumber } from '../../shared/texts/short-number-pipe';
import { OfferCount, offerCounts, placeCount, showsOffers } from '../cards/offer-counts';
import { CatalogueView } from '../common/catalogue-view';
import { CatalogueViewPage } from '../common/catalogue-view-page';
import { RelatedOffers } from '../common/related-offers';
import { DestinyDataService, DestinyRecord } from '../services/destiny-data-service';

/** A destination and the offers there. */
@Component({
  selector: 'app-destiny-view',
  imports: [CatalogueView, RelatedOffers],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-view [view]="this"><app-related-offers [view]="this" /></app-catalogue-view>',
})
export class DestinyViewPage extends CatalogueViewPage<DestinyRecord> {
  protected readonly getData = inject(DestinyDataService);
  readonly icon = 'destinies-custom';
  override readonly subtitleIcon = 'thermometer';
  /**
   * Also selects the sections in `RelatedOffers`, where this model has all seven kinds of offers.
   */
  override readonly socialModel = 'travel.destiny';
  override readonly hasQr = false;

  /**
   * The entry is false only if both temperatures are zero or empty. A destination with 0 °C and 32
   * °F still gets its subtitle.
   */
  subtitles({ celsius, fahrenheit }: DestinyRecord): (string | false)[] {
    return [!!(celsius || fahrenheit) && `${showShortNumber(celsius)} °C / ${showShortNumber(fahrenheit)} °F`];
  }

  override counts(record: DestinyRecord): OfferCount[] {
    return showsOffers() ? [...offerCounts(record), placeCount(record)] : [];
  }

  /**
   * A filled relation is a pair whose second member is the name. An empty one is passed on as it
   * is, without reading an index.
   */
  rows({ country_id, state_id, zone_id, celsius, fahrenheit }: DestinyRecord): RecordRow[] {
    return [
      { label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', value: country_id && country_id[1] },
      { label: 'PROFILE_VIEW_LABEL_STATE', value: state_id && state_id[1] },
      { label: 'PROFILE_VIEW_LABEL_ZONE', value: zone_id && zone_id[1] },
      {
        label: 'PROFILE_VIEW_LABEL_TEMPERATURE',
        value: `${showShortNumber(fahrenheit)} °F / ${showShortNumber(celsius)} °C`,
      },
    ];
  }
}
