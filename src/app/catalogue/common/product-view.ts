/*
 * Takes the whole page object as its one input, so the page keeps the data and the actions, and
 * this component only prepares what the template needs besides.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { ProductItemList } from '../cards/product-item-list';
import { ProductRecord } from '../services/catalogue-records';
import { CatalogueView } from './catalogue-view';
import { CheckList } from './check-list';
import { ProductViewContactRowTemplate } from './product-view-contact-row-template';
import { ProductViewPage } from './product-view-page';

/** The template of a `ProductViewPage`. Projected sections follow the offer's information. */
@Component({
  selector: 'app-product-view',
  imports: [
    CatalogueView,
    CheckList,
    IonButton,
    IonIcon,
    NgTemplateOutlet,
    ProductItemList,
    ProductViewContactRowTemplate,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  templateUrl: './product-view.html',
  styleUrl: './product-view.css',
})
export class ProductView<T extends ProductRecord> {
  readonly view = input.required<ProductViewPage<T>>();

  /**
   * A template reaches only members of its class, so the imported function is made one.
   */
  protected readonly showMoney = showMoney;
  /**
   * Gives an empty array if the page has no tips, the record is not there yet or it has no
   * tip_ids. Calling data() inside the computed lets the tips follow the record.
   */
  protected readonly tips = computed(() => {
    const { hasTips, data } = this.view();
    return (hasTips && data()?.tip_ids?.map(({ description }) => description)) || [];
  });
}
