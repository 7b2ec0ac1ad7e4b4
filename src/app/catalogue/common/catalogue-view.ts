import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  input,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { VoteButtons } from '../../shared/changes/vote-buttons';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { ViewExpandableHeaderDirective } from '../../shared/headers/view-expandable-header-directive';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { RecordRows } from '../../shared/records/record-rows';
import { scrollToTopOnChange } from '../../shared/records/scroll-to-top-on-change';
import { ViewPagerComponent } from '../../shared/toolbars/view-pager-component';
import { OfferCounts } from '../cards/offer-counts';
import { ViewRecord } from '../services/catalogue-records';
import { CatalogueViewPage } from './catalogue-view-page';
import { ProductViewDescriptionTemplate } from './product-view-description-template';

/**
 * The template of a `CatalogueViewPage`. Projected content follows the record's information; each `section` in it
 * starts with an `h2`. An element with the attribute `action` goes beside the pager in the footer, one with `opening`
 * to the top of the content.
 */
@Component({
  selector: 'app-catalogue-view',
  imports: [
    BackBtnComponent,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    OfferCounts,
    ProductViewDescriptionTemplate,
    RecordRows,
    TranslatePipe,
    ViewExpandableHeaderDirective,
    ViewPagerComponent,
    VoteButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles also apply to projected sections.
  encapsulation: ViewEncapsulation.None,
  // Ionic animates the element with this class when a page opens.
  host: { class: 'ion-page' },
  templateUrl: './catalogue-view.html',
  styleUrl: './catalogue-view.css',
})
export class CatalogueView<T extends ViewRecord> {
  readonly view = input.required<CatalogueViewPage<T>>();

  private readonly content = viewChild.required(IonContent);
  protected readonly toolbar = viewChild.required(IonToolbar, { read: ElementRef });
  protected readonly facts = computed(() => {
    const view = this.view();
    const record = view.data();
    return record && { rows: view.rows(record), details: view.details?.(record), counts: view.counts?.(record) };
  });

  constructor() {
    scrollToTopOnChange(this.content, () => this.view().data()?.id);
  }
}
