/*
 * Maps two product codes to translation keys: the type of a product and its purchase method. Both
 * classes hold just a table and inherit the lookup from `CodeLabelPipe`.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../shared/texts/code-label-pipe';

/**
 * The product list filters by the same codes, with `consu` and `product` under one filter.
 */
@Pipe({ name: 'productType' })
export class ProductTypePipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['consu', 'CRM_PRODUCT_TYPE_LABEL_CONSU'],
    ['service', 'CRM_PRODUCT_TYPE_LABEL_SERVICE'],
    ['product', 'CRM_PRODUCT_TYPE_LABEL_PRODUCT'],
  ]);
}

/** Whether a vendor bills the ordered or the received quantity. */
@Pipe({ name: 'purchaseMethodType' })
export class PurchaseMethodTypePipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['purchase', 'CRM_PURCHASE_METHOD_TYPE_PURCHASE'],
    ['receive', 'CRM_PURCHASE_METHOD_TYPE_RECEIVE'],
  ]);
}
