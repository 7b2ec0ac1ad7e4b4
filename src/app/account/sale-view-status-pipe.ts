/*
 * Supplies the table from state codes to translation keys, while the inherited `CodeLabelPipe`
 * does the transformation. For example, `sent` stands for the key `SALE_VIEW_STATUS_SENT`.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../shared/texts/code-label-pipe';

/** The state of an order, worded for the customer. */
@Pipe({ name: 'salesStatus' })
export class SaleViewStatusPipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['draft', 'SALE_VIEW_STATUS_DRAFT'],
    ['sent', 'SALE_VIEW_STATUS_SENT'],
    ['sale', 'SALE_VIEW_STATUS_SALE'],
    ['done', 'SALE_VIEW_STATUS_DONE'],
    ['cancel', 'SALE_VIEW_STATUS_CANCEL'],
    ['offer', 'SALE_VIEW_STATUS_OFFER'],
    ['offer_confirm', 'SALE_VIEW_STATUS_OFFER_CONFIRM'],
  ]);
}
