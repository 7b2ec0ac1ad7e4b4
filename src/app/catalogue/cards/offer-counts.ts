/*
 * Decides which numbers a card shows in the current edition, and draws them. The helper functions
 * turn a record into pairs of label and number, which the lists combine in their `counts` methods
 * and `OfferCounts` shows in a grid. The edition is read at each call and not when the module
 * loads, so a test can switch it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { EditionName } from '../../core/settings/app-environment';
import { OfferPlaceRecord } from '../services/catalogue-records';

/**
 * The label is a translation key. `OfferCounts` also tracks its entries by it, so a label may
 * occur only once in a list of counts.
 */
export type OfferCount = readonly [label: string, count: number];

/** Some editions show destinations and places without the offers there. */
export const showsOffers = (): boolean => !['Tirelda', 'Quenara'].includes(environment.editionName);

/**
 * Names the same editions as `showsOffers`, so the two have to be changed together.
 * `heightOf(185)` gives 120 for Tirelda, 90 for Quenara and 185 for an edition that isn't listed.
 */
const smallHeights: Partial<Record<EditionName, number>> = { Tirelda: 120, Quenara: 90 };

/** The card height in pixels: `height`, or less in editions without offer counts. */
export const heightOf = (height: number): number => smallHeights[environment.editionName] ?? height;

/** The number of offers of each kind. */
export const offerCounts = (record: OfferPlaceRecord): OfferCount[] => [
  ['PELARIN_HOME_PACK_LABEL', record.package_count_front],
  ['PELARIN_HOME_EXCURSIONS_LABEL', record.excursion_count_front],
  ['PELARIN_HOME_HOMES_LABEL', record.lodging_count_front],
  ['PELARIN_HOME_TRANSPORT_LABEL', record.transport_count],
  ['PELARIN_HOME_ACTIVITYS_LABEL', record.activity_count],
  ['PELARIN_HOME_ASSISTS_LABEL', record.assistance_count],
];

/**
 * Separate from `offerCounts`, because a destination can show its places without any offers. After
 * the six offers it is the seventh entry, alone in the third row of three columns, and is
 * therefore centred.
 */
export const placeCount = ({ place_count_front }: { place_count_front: number }): OfferCount => [
  'PELARIN_DESTINY_LABEL_PLACES',
  place_count_front,
];

/** Numbers side by side, each above its label. */
@Component({
  selector: 'app-offer-counts',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (count of counts(); track count[0]) {
        <div>
          <dt>{{ count[0] | translate }}</dt>
          <dd>{{ count[1] }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
      font-size: 0.6875rem;
    }

    dl {
      display: grid;
      grid-template-columns: repeat(3, auto);
      gap: 6px;
      margin: 4px 0;
      color: var(--ion-color-primary);
      text-align: center;
    }

    /* Large text on a small screen. Android enlarges the text, and with it "ch", but not "rem". */
    @container (width < 32ch) {
      dl {
        grid-template-columns: repeat(2, auto);
      }
    }

    dl div {
      display: flex;
      flex-direction: column-reverse;
    }

    /* A single count in the last row is centred. */
    dl div:last-child:nth-child(3n + 1) {
      grid-column: 1 / -1;
    }

    dt {
      line-height: 1.2;
    }

    dd {
      margin: 0;
      font-size: 1.3em;
      font-weight: 600;
      line-height: 1.1;
    }
  `,
})
export class OfferCounts {
  /**
   * Shown in the given order. The markup has each label before its number, as a `dl` requires, and
   * the reversed column puts the number on top.
   */
  readonly counts = input.required<readonly OfferCount[]>();
}
