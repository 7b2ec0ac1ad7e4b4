/*
 * Shows one regular line: the page gives `RegularDataService` to the inherited loading and turns
 * the loaded record into labelled rows for its template. The rows follow the record's signal, so
 * they are worked out again when it changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RecordRow, RecordRows } from '../../shared/records/record-rows';
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';
import { showShortNumber, ShortNumberPipe } from '../../shared/texts/short-number-pipe';
import { ProductView } from '../common/product-view';
import { ProductViewPage } from '../common/product-view-page';
import { ViewKindCodes } from '../services/view-kind-codes';
import { RegularDataService, RegularRecord } from './regular-data-service';

/** A regular transport line and its stops. */
@Component({
  selector: 'app-regular-view',
  imports: [NoFalsePipe, ProductView, RecordRows, ShortNumberPipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './regular-view-page.html',
  styleUrl: './regular-view-page.css',
})
export class RegularViewPage extends ProductViewPage<RegularRecord> {
  protected readonly getData = inject(RegularDataService);
  readonly icon = 'transfer-custom';
  /**
   * The booking page has no code for regular lines, so they count as transfers, with code 5.
   */
  override readonly fromView = ViewKindCodes.transfer;

  /**
   * May be read only once the record is there, because taking the fields out of a missing one
   * throws. A place comes as an id and a name: [3, 'Harbour'] gives 'Harbour', and an unset place
   * stays false.
   */
  protected readonly way = computed((): RecordRow[] => {
    const { travel_origin_id, travel_destination_id, travel_distance, travel_duration } = this.data()!;
    return [
      { label: 'PELARIN_FLIGHT_FROM', value: travel_origin_id && travel_origin_id[1] },
      { label: 'PELARIN_FLIGHT_TO', value: travel_destination_id && travel_destination_id[1] },
      { label: 'TRANSPORT_TRAVEL_DISTANCE_KM', value: showShortNumber(travel_distance) },
      { label: 'TRANSPORT_TOUR_DURATION', value: showShortNumber(travel_duration) },
    ];
  });
}
