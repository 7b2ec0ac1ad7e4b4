/*
 * Draws the common frame of a record view around a page object that arrives as an input. The page
 * owns the record and the tabs. This class adds the template, the building blocks the template
 * uses and the scroll position. Data flows one way, from the signals of the page into the
 * template, so a page component can use its own template just to pass itself in as `page`.
 */
import { ChangeDetectionStrategy, Component, input, viewChild } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../../core/language/show-money';
import { RecordId } from '../../../core/server/record-id';
import { BackBtnComponent } from '../../../shared/headers/back-btn-component';
import { LoadErrorBox } from '../../../shared/loading/load-error-box';
import { FallbackPicture } from '../../../shared/pictures/fallback-picture';
import { RecordRows } from '../../../shared/records/record-rows';
import { scrollToTopOnChange } from '../../../shared/records/scroll-to-top-on-change';
import { ViewPagerComponent } from '../../../shared/toolbars/view-pager-component';
import { ViewToolbarComponent } from '../../../shared/toolbars/view-toolbar-component';
import { MailMessageAddButton } from '../messages/mail-message-add-button';
import { MailMessageListComponent } from '../messages/mail-message-list-component';
import { BackOfficeViewPage, ViewedRecord } from './back-office-view-page';
import { LowScreenHeaderDirective } from './low-screen-header-directive';
import { RecordActions } from './record-actions';

/**
 * The template of a `BackOfficeViewPage`, with tabs for information and messages and a toolbar for actions. Projected
 * content is shown in the page's own tabs.
 */
@Component({
  selector: 'app-back-office-view',
  imports: [
    BackBtnComponent,
    FallbackPicture,
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    LowScreenHeaderDirective,
    MailMessageAddButton,
    MailMessageListComponent,
    RecordActions,
    RecordRows,
    TranslatePipe,
    ViewPagerComponent,
    ViewToolbarComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './back-office-view.html',
  styleUrl: './back-office-view.css',
})
export class BackOfficeView<T extends ViewedRecord<RecordId>> {
  /**
   * The page is an object with signals, not a copy of its data: the template follows `data()` and
   * `tabs()` without a new input value. `T` ties the record type to the page that is passed in.
   */
  readonly page = input.required<BackOfficeViewPage<T>>();

  /**
   * A view query searches only the component's own template, so an `IonContent` inside projected
   * content would not be found.
   */
  private readonly content = viewChild.required(IonContent);
  protected readonly showMoney = showMoney;

  constructor() {
    // Both arguments are passed unread, because a required input and a required query throw if
    // they are read in the constructor. The text joins the record's id and the tabs, so a step
    // from record 7 to record 8 changes it, while fresh data for record 7 with the same tabs does
    // not. Until data arrives the id part is "undefined".
    scrollToTopOnChange(this.content, () => `${this.page().data()?.id} ${this.page().tabs()}`);
  }
}
