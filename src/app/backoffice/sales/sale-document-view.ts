/*
 * Draws the order page once for both kinds of order. The page object comes in as an input and is
 * handed on to the common view, which receives the tab contents as projected content. These appear
 * only once `data()` holds an order: the lines under products, and the server's HTML under
 * reservations, or a notice if that HTML is empty or `false`. Other tabs get nothing from here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { OutsideHtml } from '../../shared/texts/outside-html';
import { BackOfficeView } from '../common/view/back-office-view';
import { SaleDocumentViewPage } from './sale-document-view-page';
import { SaleOrderLineList } from './sale-order-line-list';

/** The template that the views of quotations and sales share. */
@Component({
  selector: 'app-sale-document-view',
  imports: [BackOfficeView, InfoBoxComponent, OutsideHtml, SaleOrderLineList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-view [page]="page()">
      @if (page().data(); as order) {
        @if (page().tabs() === 'product') {
          <crm-product-list [data]="order" />
        } @else if (page().tabs() === 'reservations') {
          @if (order.reservations_info) {
            <app-outside-html class="ion-padding" [html]="order.reservations_info" />
          } @else {
            <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
          }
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
export class SaleDocumentView {
  /**
   * The page instance, not its record.
   */
  readonly page = input.required<SaleDocumentViewPage>();
}
