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
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { BackBtnComponent } from '../../shared/back-btn-component';
import { ListEnd } from '../../shared/list-end';
import { ListExpandableHeaderDirective } from '../../shared/list-expandable-header-directive';
import { LoadErrorBox } from '../../shared/load-error-box';
import { MenuBtnComponent } from '../../shared/menu-btn-component';
import { CatalogueRecord } from '../services/catalogue-records';
import { CatalogueListPage } from './catalogue-list-page';
import { HeaderButtonsComponent } from './header-buttons-component';

/** Draws a list page: its filter, and below it the cards, in groups if so chosen. */
@Component({
  selector: 'app-catalogue-list',
  imports: [
    BackBtnComponent,
    HeaderButtonsComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListEnd,
    ListExpandableHeaderDirective,
    LoadErrorBox,
    MenuBtnComponent,
    NgComponentOutlet,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './catalogue-list.html',
  styleUrl: './catalogue-list.css',
})
export class CatalogueList<T extends CatalogueRecord> {
  readonly page = input.required<CatalogueListPage<T>>();
  private readonly filterPlace = viewChild.required('filter', { read: ViewContainerRef });

  constructor() {
    afterNextRender(() => {
      const page = this.page();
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
