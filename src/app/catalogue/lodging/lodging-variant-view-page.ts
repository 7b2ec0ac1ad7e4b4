/*
 * Shows one room with the data of the lodging that was handed over in the navigation state. The
 * rooms become the `parts` of the base class, with their own names and descriptions, while
 * `getProduct` still answers with the lodging. Buying therefore concerns the lodging, with the id
 * of the room noted in it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { RecordRow } from '../../shared/records/record-rows';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { ProductRecord, VariantRecord } from '../services/catalogue-records';
import { TxnBathroomKeys, TxnBedTypeKeys, TxnRoomOtherKeys, TxnRoomServiceKeys } from '../services/txn-flag-groups';
import { ViewKindCodes } from '../services/view-kind-codes';

/** Navigation state of a room's view. Booking a room sets `hab_selected` of this lodging. */
export interface VariantViewState {
  item: ProductRecord;
}

type RoomRecord = ProductRecord & Pick<VariantRecord, 'txn_room_type'>;

/** A room of a lodging. Nothing is loaded: the lodging already contains its rooms. */
@Component({
  selector: 'app-lodging-variant-view',
  imports: [ProductView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-product-view [view]="this" />',
})
export class LodgingVariantViewPage extends ProductViewPage<RoomRecord> {
  /**
   * Offers only the pictures, since the record itself comes from `parts`. The arrow function looks
   * up `getDataProduct` when a picture is asked for.
   */
  protected readonly getData = { getImg: (id: number) => this.getDataProduct.getProductImg(id) };
  readonly icon = 'bed-outline';
  override readonly socialModel = '';
  override readonly shortensDescription = false;
  override readonly fromView = ViewKindCodes.lodging;

  /**
   * Has to stand above `parts`, because field initializers run in order and `parts` reads it.
   */
  private readonly item = injectOpeningState<VariantViewState>()?.item;
  /**
   * Copies each room, so the lodging's own records keep their names. A room without `variant_name`
   * keeps `name`; without a lodging the list is empty.
   */
  override readonly parts = (this.item?.product_variant_ids ?? []).map((room) => ({
    ...room,
    name: room.variant_name || room.name,
    description: room.variant_description,
  }));

  override getProduct(): ProductRecord | undefined {
    return this.item;
  }

  override subtitles({ name }: RoomRecord): (string | false | undefined)[] {
    const lodging = this.item?.name;
    // The lodging's name is left out where the room has the same one, as the comparison then gives
    // false.
    return [lodging !== name && lodging];
  }

  override rows(room: RoomRecord): RecordRow[] {
    return [
      this.codeRow('PELARIN_PRODUCT_TXN_txn_room', room.txn_room_type),
      this.featureRow('PELARIN_PRODUCT_TXN_txn_bed_type', room, TxnBedTypeKeys),
      this.featureRow('PELARIN_PRODUCT_LABEL_BATHROOM', room, TxnBathroomKeys),
      this.featureRow('PELARIN_PRODUCT_TXN_txn_lodging_amenities', room, TxnRoomServiceKeys),
      this.featureRow('PELARIN_PRODUCT_LABEL_OTHERS', room, TxnRoomOtherKeys),
    ];
  }

  override onClick_Buy(item: ProductRecord): void {
    // Must be set before the base class handles the purchase, because the item it receives has to
    // name the room already.
    item.hab_selected = this.id();
    super.onClick_Buy(item);
  }
}
