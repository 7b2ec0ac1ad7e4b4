/*
 * Draws a card for each stage of the record and opens the page of a stage when its card reports a
 * tap. The record input feeds everything here: the cards, the votes shared with WallDataService,
 * and the state that is passed along on navigation.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';
import { ProductRecord, StageRecord } from '../services/catalogue-records';
import { PackageStageState } from '../services/offer-states';
import { StageImageService } from '../services/stage-image-service';
import { WallDataService } from '../services/wall-data-service';
import { ViewCard } from './view-card';

/** The section with the stages of a trip. Hidden if the offer has none. */
@Component({
  selector: 'app-offer-stages',
  imports: [NoFalsePipe, TranslatePipe, ViewCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (record().stage_ids.length) {
      <section>
        <h2>{{ 'PELARIN_PRODUCT_LABEL_STAGE' | translate }}</h2>
        @for (stage of record().stage_ids; track stage.id) {
          <app-view-card
            [name]="stage.name"
            [picture]="getImgPlace(stage.id)"
            [fallback]="described() ? 'item_image_error.png' : 'imagenerrorpelarin.png'"
            (opened)="onClick_Stage(stage.id)"
          >
            @if (described()) {
              <p>{{ stage.description | noFalse }}</p>
            }
          </app-view-card>
        }
      </section>
    }
  `,
  styles: `
    p {
      display: -webkit-box;
      margin: 0;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
      color: var(--app-muted);
      font-size: 0.875rem;
      line-height: 1.35;
      overflow-wrap: anywhere;
    }
  `,
})
export class OfferStages {
  private readonly navController = inject(NavController);
  private readonly getDataStage = inject(StageImageService);

  /**
   * The stages must be full records, not bare ids, because their names, descriptions, lodgings and
   * places are read here.
   */
  readonly record = input.required<ProductRecord & { stage_ids: StageRecord[] }>();
  /** Shows the description of each stage. */
  readonly described = input(false, { transform: booleanAttribute });

  /**
   * Hands over a function instead of the records themselves, since a required input has no value
   * yet while the constructor runs, and reading it then would throw.
   */
  constructor() {
    // The page of a stage shows these lodgings and places without loading them, and several stages may have the same.
    inject(WallDataService).shareVotes(() => {
      // The lists of all stages are joined without removing duplicates: stages with the lodgings
      // A, B and B give A, B, B.
      const stages = this.record().stage_ids;
      return {
        'product.template': stages.flatMap(({ lodging_ids }) => lodging_ids),
        'travel.place': stages.flatMap(({ place_ids }) => place_ids),
      };
    });
  }

  /**
   * Called from the template for each card, so it runs again whenever the view is checked.
   */
  protected getImgPlace(id: number): string {
    return this.getDataStage.getImg(id, 0, 100);
  }

  /**
   * The path names the tapped stage, while the state carries the whole package and its stages in
   * the order of the cards.
   */
  protected onClick_Stage(id: number): void {
    const packageData = this.record();
    const state: PackageStageState = { packageData, itemsPages: packageData.stage_ids };
    void this.navController.navigateForward(`/app/package/package-stage-view/${id}`, { state });
  }
}
