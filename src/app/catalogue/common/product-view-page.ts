import { computed, Directive, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { RecordRow } from '../../shared/records/record-rows';
import { showShortNumber } from '../../shared/texts/short-number-pipe';
import { ProductRecord, TourRecord } from '../services/catalogue-records';
import { ContactOfferState, ViewKindCode } from '../services/offer-states';
import { ProductDataService } from '../services/product-data-service';
import { TxnMotivationKeys, TxnStyleKeys } from '../services/txn-flag-groups';
import { CatalogueViewPage } from './catalogue-view-page';

/** The detail page of something that can be booked. `ProductView` is the template. */
@Directive()
export abstract class ProductViewPage<T extends ProductRecord = ProductRecord> extends CatalogueViewPage<T> {
  protected readonly navController = inject(NavController);
  protected readonly getDataProduct = inject(ProductDataService);
  private readonly translate = inject(TranslateService);

  /** The kind of offer for the booking. Without it, the page has no buttons to book or to contact the agency. */
  readonly fromView?: ViewKindCode;
  readonly hasTips: boolean = true;

  /** The partner id of the agency's administrator. */
  readonly agenciaAdminUserPartner = computed(
    () => this.data()?.agency_id?.[0]?.admin_user_agency_id[0]?.partner_id[0] ?? null,
  );

  /** The product to book or to ask about. Pages that show a part of a product return the whole product. */
  getProduct(): ProductRecord | undefined {
    return this.data();
  }

  subtitles({ categ_id, city }: T): (string | false | undefined)[] {
    return [categ_id && categ_id[1], city];
  }

  rows(record: T): RecordRow[] {
    return [...this.locationRows(record), this.keywordRow(record)];
  }

  onClick_Buy(data: ProductRecord): void {
    if (data.product_type === 'flight') {
      // Flights are booked together with their seats, on the flight search pages.
      const state: BackBtnState = { backbtn: true };
      void this.navController.navigateForward('/app/transport/flight', { state });
      return;
    }
    const agenciaAdminUserPartner = this.agenciaAdminUserPartner();
    // The ids of parts are not ids of offers.
    const itemsPages = this.parts ? undefined : this.pages();
    const state: ContactOfferState = { data, fromView: this.fromView!, agenciaAdminUserPartner, itemsPages };
    void this.navController.navigateForward(['/app/contact-offer', { of: data.id }], { state });
  }

  protected locationRows({ zone_id, destiny_id }: ProductRecord): RecordRow[] {
    return [
      { label: 'PROFILE_VIEW_LABEL_ZONE', value: zone_id && zone_id[1] },
      { label: 'PELARIN_PRODUCT_LABEL_DESTINY', value: destiny_id && destiny_id[1] },
    ];
  }

  /** The rows of an excursion or a package. */
  protected tourRows(record: TourRecord): RecordRow[] {
    return [
      this.featureRow('PELARIN_PRODUCT_TXN_txn_motivation', record, TxnMotivationKeys),
      this.featureRow('PELARIN_PRODUCT_TXN_txn_style', record, TxnStyleKeys),
      this.keywordRow(record),
      { label: 'PELARIN_PRODUCT_LABEL_MINPAX', value: record.min_pax },
      { label: 'PELARIN_PRODUCT_LABEL_MAXPAX', value: record.max_pax },
      { label: 'PELARIN_PRODUCT_LABEL_STARTHOUR', value: record.start_hour },
      {
        label: 'PELARIN_PRODUCT_LABEL_DURATION',
        value: `${showShortNumber(record.duration)} ${this.translate.instant('PELARIN_PRODUCT_LABEL_HOUR')}`,
      },
      { label: 'PELARIN_PRODUCT_LABEL_MEETPOINT', value: record.meeting_point },
    ];
  }

  protected keywordRow({ tag_ids }: ProductRecord): RecordRow {
    return { label: 'PELARIN_PRODUCT_LABEL_KEYWORD', chips: tag_ids?.map(({ name }) => name), optional: true };
  }

  /** The label of a code. Hidden if there is no code. */
  protected codeRow(label: string, code?: string | false): RecordRow {
    return { label, value: code && this.translate.instant(`PELARIN_PRODUCT_TXN_${code}`), optional: true };
  }

  /** The features among `keys` that the record has. Hidden if it has none. */
  protected featureRow(label: string, record: object, keys: readonly string[]): RecordRow {
    return { label, chips: this.getDataProduct.getListOfTXN(record, keys), optional: true };
  }
}
