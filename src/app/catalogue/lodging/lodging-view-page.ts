/*
 * Shows a lodging with its features, stages and rooms, and opens the view of a single room. The
 * base class loads the record through `getData` and keeps it in `data`, from which `features` is
 * computed. The room chosen for booking is kept in the record itself as `hab_selected`, so `read`
 * has to carry it over when a fresh record replaces the old one.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { IncludedServices } from '../common/included-services';
import { OfferStages } from '../common/offer-stages';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { ViewCard } from '../common/view-card';
import { LodgingDataService, LodgingRecord } from '../services/lodging-data-service';
import { TxnLodgingAmenityKeys, TxnLodgingFacilityKeys } from '../services/txn-flag-groups';
import { ViewKindCodes } from '../services/view-kind-codes';
import { VariantViewState } from './lodging-variant-view-page';

/** A lodging and its rooms. */
@Component({
  selector: 'app-lodging-view',
  imports: [IncludedServices, OfferStages, ProductView, RecordRows, TranslatePipe, ViewCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './lodging-view-page.html',
})
export class LodgingViewPage extends ProductViewPage<LodgingRecord> {
  protected readonly getData = inject(LodgingDataService);
  readonly icon = 'lodging-custom';
  override readonly fromView = ViewKindCodes.lodging;
  protected readonly showMoney = showMoney;

  /**
   * Works with an empty record until the lodging is loaded, so the rows can be built at any time.
   */
  protected readonly features = computed(() => {
    const record = this.data() ?? {};
    return [
      this.featureRow('PELARIN_PRODUCT_TXN_txn_lodging_facility', record, TxnLodgingFacilityKeys),
      this.featureRow('PELARIN_PRODUCT_TXN_txn_lodging_amenities', record, TxnLodgingAmenityKeys),
    ];
  });

  /** Keeps the chosen room when the lodging is loaded again, such as after a change of language. */
  protected override async read(id: number): Promise<LodgingRecord> {
    const record = await super.read(id);
    // Read after the request has finished, so a room chosen while it was running is kept too.
    const shown = this.data();
    // With lodging 5 on show and room 12 chosen, reading 5 again keeps room 12. Reading lodging 6
    // returns its record untouched, since a room of another lodging would make no sense there.
    return shown?.id === id ? { ...record, hab_selected: shown.hab_selected } : record;
  }

  /**
   * The rows of the base class come first, followed by those for the codes of a lodging.
   */
  override rows(record: LodgingRecord): RecordRow[] {
    return [
      ...super.rows(record),
      this.codeRow('PELARIN_PRODUCT_LABEL_SERVICECAT', record.txn_service_category),
      this.codeRow('PELARIN_PRODUCT_LABEL_SERVICEREG', record.txn_service_regime),
      this.codeRow('PELARIN_PRODUCT_LABEL_ARCHISTYLE', record.txn_architectural_style),
      this.codeRow('PELARIN_PRODUCT_LABEL_ACCOMOZONE', record.txn_lodging_zone),
    ];
  }

  protected getImgProductVariant(id: number): string {
    return this.getDataProduct.getProductImg(id, 0, 100);
  }

  protected onClick_ProductVariant(id: number, item: LodgingRecord): void {
    // The room's page takes its content from this state and loads no record, so it needs the whole
    // lodging and not just the id in the path.
    const state: VariantViewState = { item };
    void this.navController.navigateForward(`/app/lodging/lodging-variant-view/${id}`, { state });
  }
}
