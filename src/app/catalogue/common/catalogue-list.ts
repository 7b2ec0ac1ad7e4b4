/*
 * Renders the list page it receives as `page` and creates that page's filter in code, since each
 * page names its own filter class. The filter reports to the page's handlers, which hold the
 * state: a new filter value starts a new load, while grouping and order are only stored.
 */
import { NgComponentOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  input,
  outputBinding,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { ListEnd } from '../../shared/loading/list-end';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { CatalogueRecord } from '../services/catalogue-records';
import { CatalogueListPage } from './catalogue-list-page';
import { ListHeader } from './list-header';

/** The template of a `CatalogueListPage`: the filter, and below it the cards, grouped if the user wants so. */
@Component({
  selector: 'app-catalogue-list',
  imports: [
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEnd,
    ListHeader,
    LoadErrorBox,
    NgComponentOutlet,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './catalogue-list.html',
  styleUrl: './catalogue-list.css',
})
export class CatalogueList<T extends CatalogueRecord> {
  readonly page = input.required<CatalogueListPage<T>>();
  /**
   * Read as a container, so the filter is inserted as a sibling after the `filter` element, not
   * inside it.
   */
  private readonly filterPlace = viewChild.required('filter', { read: ViewContainerRef });

  constructor() {
    // The required input and the view query would throw if read directly in the constructor. The
    // callback runs once, so the filter stays bound to the first `page`.
    afterNextRender(() => {
      const page = this.page();
      // `bind` is needed because the handlers use `this`.
      this.filterPlace().createComponent(page.filter, {
        bindings: [
          outputBinding('ChangeListGroup', page.onChangeListGroup.bind(page)),
          outputBinding('ChangeListOrder', page.onChangeListOrder.bind(page)),
          outputBinding('ChangeListFilter', page.onChangeListFilter.bind(page)),
        ],
      });
    });
  }
}
