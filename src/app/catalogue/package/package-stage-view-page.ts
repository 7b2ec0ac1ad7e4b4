/*
 * Shows one stage of an offer, with the lodgings and places that belong to it. The navigation
 * state brings all the stages as `parts` for the base class and the offer itself for the
 * subtitles. The sections for lodgings and places appear only if their lists have entries, while
 * the included services are shown for every stage.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { RecordRow } from '../../shared/records/record-rows';
import { LodgingItemList } from '../cards/lodging-item-list';
import { PlaceItemList } from '../cards/place-item-list';
import { IncludedServices } from '../common/included-services';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { StageRecord } from '../services/catalogue-records';
import { PackageStageState } from '../services/offer-states';
import { StageImageService } from '../services/stage-image-service';

/** A stage of a package or a lodging. Nothing is loaded: the offer already contains its stages. */
@Component({
  selector: 'app-package-stage-view',
  imports: [IncludedServices, LodgingItemList, PlaceItemList, ProductView, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-product-view [view]="this">
      @if (data(); as stage) {
        @if (stage.lodging_ids.length) {
          <section>
            <h2>{{ 'PELARIN_DESTINY_LABEL_ACCOMMODATIONS' | translate }}</h2>
            <lodging-item-list accordeon hasLoadList [itemsList]="stage.lodging_ids" />
          </section>
        }
        @if (stage.place_ids.length) {
          <section>
            <h2>{{ 'PELARIN_DESTINY_LABEL_PLACES' | translate }}</h2>
            <place-item-list accordeon hasLoadList [itemsList]="stage.place_ids" />
          </section>
        }
        <app-included-services [record]="stage" />
      }
    </app-product-view>
  `,
})
export class PackageStageViewPage extends ProductViewPage<StageRecord> {
  /**
   * Takes the place of a data service here, although the stages themselves come from the
   * navigation state.
   */
  protected readonly getData = inject(StageImageService);
  readonly icon = 'golf-outline';
  override readonly socialModel = '';

  /**
   * Declared before `parts`, whose initializer already needs it.
   */
  private readonly state = injectOpeningState<PackageStageState>();
  /**
   * Without navigation state there are no stages, and the list is empty.
   */
  override readonly parts = this.state?.itemsPages ?? [];

  /**
   * Names the offer to which the stage belongs, not the stage. A category [3, 'Tours'] gives
   * 'Tours'; a missing category or state gives a value that isn't text, which the return type
   * allows.
   */
  override subtitles(): (string | false | undefined)[] {
    const { categ_id, name } = this.state?.packageData ?? {};
    return [categ_id && categ_id[1], name];
  }

  override rows(stage: StageRecord): RecordRow[] {
    // `country_id` is a pair of id and name or an empty value, so it is checked before the name is
    // read.
    return [
      { label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', value: stage.country_id && stage.country_id[1] },
      ...this.locationRows(stage),
      { label: 'PELARIN_PRODUCT_LABEL_MEETPOINT', value: stage.meeting_point },
      this.keywordRow(stage),
    ];
  }
}
