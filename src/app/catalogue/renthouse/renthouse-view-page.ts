/*
 * Shows a house to rent in the shared product view, followed by a card for each of its rooms. When
 * the base class has the record, its rooms are turned into an id, a name and finished rows, which
 * the template prints without further logic. A house without rooms gets no such section.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { ViewCard } from '../common/view-card';
import { HouseRoomRecord, RenthouseDataService, RenthouseRecord } from '../services/renthouse-data-service';
import { ViewKindCodes } from '../services/view-kind-codes';

/**
 * Two beds named "Double" and "Single" give "Double, Single". An empty list gives an empty string,
 * which the rows below treat as missing.
 */
const namesOf = (records: { display_name: string }[]) => records.map(({ display_name }) => display_name).join(', ');

/** The details of a room. Missing ones stay blank. */
const rowsOf = (room: HouseRoomRecord): RecordRow[] => [
  { label: 'PELARIN_RENTHOUSE_PAX', value: room.room_pax_id && room.room_pax_id[1], missing: '' },
  { label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_PRICE', value: showMoney(room.price || 0) },
  { label: 'PELARIN_RENTHOUSE_BED', value: namesOf(room.room_bed_type_ids), missing: '' },
  { label: 'PELARIN_RENTHOUSE_BATH', value: namesOf(room.room_bath_ids), missing: '' },
  { label: 'PELARIN_RENTHOUSE_SERVICES', value: namesOf(room.room_service_ids), missing: '' },
  { label: 'PELARIN_RENTHOUSE_OTHER_SERVICES', value: namesOf(room.room_other_details_ids), missing: '' },
];

/** A house to rent and its rooms. */
@Component({
  selector: 'app-renthouse-view',
  imports: [ProductView, RecordRows, TranslatePipe, ViewCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-product-view [view]="this">
      @if (rooms().length) {
        <section>
          <h2>{{ 'PELARIN_PRODUCT_LABEL_BEDROOMS' | translate }}</h2>
          @for (room of rooms(); track room.id) {
            <app-view-card isStatic [name]="room.name" [picture]="getImgRentHouseRoom(room.id)">
              <app-record-rows [rows]="room.rows" />
            </app-view-card>
          }
        </section>
      }
    </app-product-view>
  `,
  styles: `
    app-view-card app-record-rows {
      font-size: 0.875rem;
    }
  `,
})
export class RenthouseViewPage extends ProductViewPage<RenthouseRecord> {
  protected readonly getData = inject(RenthouseDataService);
  readonly icon = 'renthouse-custom';
  override readonly fromView = ViewKindCodes.rent_house;
  override readonly hasTips = false;

  /**
   * Until the record has loaded, the fallback gives an empty list, so the template can read the
   * length at once and leaves out the whole section. The rows are built here and not in the
   * template, so they are made again only when the record changes, not at each check for changes.
   */
  protected readonly rooms = computed(() =>
    (this.data()?.rent_room_ids ?? []).map((room) => ({ id: room.id, name: room.display_name, rows: rowsOf(room) })),
  );

  /**
   * The template calls this for each room at every check of the view, so it should stay cheap and
   * free of side effects.
   */
  protected getImgRentHouseRoom(id: number): string {
    return this.getData.getImgRenthouseRoom(id, 0, 150);
  }
}
