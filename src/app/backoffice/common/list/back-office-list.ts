/*
 * Renders a back office list without holding any state or logic of its own. The component has a
 * single member, the `page` input, so the records, options and actions that the template needs
 * come from that object. `T` follows from the bound page, which keeps the records in the template
 * typed as that page's own kind of record. Change detection is `OnPush`, so what the page changes
 * after binding shows up reliably only if it is kept in signals, as `RecordList` does.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { SearchBar } from '../../../shared/fields/search-bar';
import { BackBtnComponent } from '../../../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../../../shared/loading/info-box-component';
import { ListEnd } from '../../../shared/loading/list-end';
import { LoadErrorBox } from '../../../shared/loading/load-error-box';
import { Portions } from '../../../shared/loading/portions';
import { ListToolbarComponent } from '../../../shared/toolbars/list-toolbar-component';
import { LowScreenHeaderDirective } from '../view/low-screen-header-directive';
import { BackOfficeListPage } from './back-office-list-page';
import { GroupSeparatorTitlePipe } from './group-separator-title-pipe';
import { RecordCard } from './record-card';
import { ListedRecord } from './record-list';

/**
 * The template of a `BackOfficeListPage`: search and options, and below them the records, grouped if the user wants so.
 * Projected content goes above the records, and projected `ion-buttons` to the end of the title bar.
 */
@Component({
  selector: 'app-back-office-list',
  imports: [
    BackBtnComponent,
    GroupSeparatorTitlePipe,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListEnd,
    ListToolbarComponent,
    LoadErrorBox,
    LowScreenHeaderDirective,
    Portions,
    RecordCard,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './back-office-list.html',
  styleUrl: './back-office-list.css',
})
export class BackOfficeList<T extends ListedRecord> {
  /**
   * Required, so a parent that leaves it out fails to compile, and reading it in a constructor or
   * field initializer throws because Angular has not bound it yet.
   */
  readonly page = input.required<BackOfficeListPage<T>>();
}
