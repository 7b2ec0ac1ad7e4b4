/*
 * Lists transfers of one type, which the route decides. The flag in the route's data selects both
 * the title and the `transfer_type` that is added to each query, while cards, filter and fields
 * are the same for both types.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { CatalogueList } from '../common/catalogue-list';
import { CatalogueListPage } from '../common/catalogue-list-page';
import { AppListQuery } from '../services/catalogue-query';
import { OfferRecord } from '../services/catalogue-records';
import { TransferListFields } from '../services/field-tables';
import { TransferDataService } from '../services/transfer-data-service';
import { TransferItemList } from './transfer-item-list';
import { TransferListFilter } from './transfer-list-filter';

/** Shared transfers or, at the address "transfer-private", private ones. */
@Component({
  selector: 'app-transfer-list',
  imports: [CatalogueList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-catalogue-list [page]="this" />',
})
export class TransferListPage extends CatalogueListPage<OfferRecord> {
  private readonly transfers = inject(TransferDataService);
  /**
   * The plain route has no such entry, which `!!` turns into false, so it lists shared transfers.
   * This field must stay above `title`, because field initializers run from top to bottom.
   */
  private readonly isPrivate = !!inject(ActivatedRoute).snapshot.data['isPrivate'];

  readonly title = this.isPrivate ? 'PELARIN_TRANSFERS_PRIVATE' : 'PELARIN_TRANSFERS_SHARED';
  readonly filter = TransferListFilter;
  readonly cards = TransferItemList;
  protected override readonly keepsOverlayHidden = true;
  protected readonly itemFields = TransferListFields;
  /**
   * `transfer_type` comes after the spread, so it wins over a value in the query.
   */
  protected readonly getList = (query: AppListQuery) =>
    this.transfers.getListTransfers({ ...query, transfer_type: this.isPrivate ? 'private' : 'shared' });
}
