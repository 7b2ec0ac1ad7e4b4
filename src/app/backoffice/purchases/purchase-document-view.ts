/*
 * Renders a purchase page that is passed in as an object, so that both kinds of view can use one
 * template. The lines appear once the record is loaded and the product tab is chosen. With
 * `display: contents`, the host element adds no box of its own to the layout.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { BackOfficeView } from '../common/view/back-office-view';
import { PurchaseDocumentViewPage } from './purchase-document-view-page';
import { PurchaseOrderLineList } from './purchase-order-line-list';

/** The template that the views of requests for quotation and purchase orders share. */
@Component({
  selector: 'app-purchase-document-view',
  imports: [BackOfficeView, PurchaseOrderLineList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-view [page]="page()">
      @if (page().data(); as order) {
        @if (page().tabs() === 'product') {
          <crm-purchase-product-list [data]="order" />
        }
      }
    </app-back-office-view>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PurchaseDocumentView {
  /**
   * Being required, the input lets the template call `page()` without a check for undefined.
   */
  readonly page = input.required<PurchaseDocumentViewPage>();
}
