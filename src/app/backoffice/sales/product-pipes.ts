import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../shared/code-label-pipe';

@Pipe({ name: 'productType' })
export class ProductTypePipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['consu', 'CRM_PRODUCT_TYPE_LABEL_CONSU'],
    ['service', 'CRM_PRODUCT_TYPE_LABEL_SERVICE'],
    ['product', 'CRM_PRODUCT_TYPE_LABEL_PRODUCT'],
  ]);
}

/** By what the supplier of a product may charge for it. */
@Pipe({ name: 'purchaseMethodType' })
export class PurchaseMethodTypePipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['purchase', 'CRM_PURCHASE_METHOD_TYPE_PURCHASE'],
    ['receive', 'CRM_PURCHASE_METHOD_TYPE_RECEIVE'],
  ]);
}
