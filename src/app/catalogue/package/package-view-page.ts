/*
 * Shows a package with its stages, included services and, if there is one, the text about its
 * committee. The base class loads the record through `getData`, and the shared view draws it
 * around the sections given here. These sections wait for `data`, so they stay away until the
 * package has arrived.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RecordRow } from '../../shared/records/record-rows';
import { IncludedServices } from '../common/included-services';
import { OfferStages } from '../common/offer-stages';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { PackageDataService, PackageRecord } from '../services/package-data-service';
import { ViewKindCodes } from '../services/view-kind-codes';

/** A package and its stages. */
@Component({
  selector: 'app-package-view',
  imports: [IncludedServices, OfferStages, ProductView, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-product-view [view]="this">
      @if (data(); as record) {
        <app-offer-stages described [record]="record" />
        <app-included-services [record]="record" />
        @if (record.committee) {
          <section>
            <h2>{{ 'PELARIN_PRODUCT_LABEL_COMMITTEE' | translate }}</h2>
            <p>{{ record.committee }}</p>
          </section>
        }
      }
    </app-product-view>
  `,
  styles: `
    p {
      margin: 0;
      line-height: 1.5;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
})
export class PackageViewPage extends ProductViewPage<PackageRecord> {
  protected readonly getData = inject(PackageDataService);
  readonly icon = 'package-custom';
  override readonly fromView = ViewKindCodes.package;

  /**
   * Replaces the rows of the base class rather than adding to them: only those from `tourRows` are
   * shown.
   */
  override rows(record: PackageRecord): RecordRow[] {
    return this.tourRows(record);
  }
}
