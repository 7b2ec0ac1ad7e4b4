/*
 * Offers the search criteria of `TransferQuickFilter` for the list of transfers, with request keys
 * that begin with `transfer`, such as `transfer_origin`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QuickFilterPanel } from '../filter/quick-filter-panel';
import { TransferQuickFilter } from './transfer-quick-filter';

@Component({
  selector: 'filter-transfer-list',
  imports: [QuickFilterPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-quick-filter [filter]="this" />',
})
export class TransferListFilter extends TransferQuickFilter {
  constructor() {
    super('transfer');
  }
}
