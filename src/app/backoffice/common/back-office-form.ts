/*
 * Connects a `BackOfficeEditPage` with the template that displays it. It has no state or logic of
 * its own: the values, the saving and the failures belong to the page handed in as `form`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { BackBtnComponent } from '../../shared/back-btn-component';
import { LoadErrorBox } from '../../shared/load-error-box';
import { BackOfficeEditPage } from './back-office-edit-page';
import { BackOfficeField } from './back-office-field';

/** Draws a form of the back office. What the page puts inside stands below the fields: the lines of a document. */
@Component({
  selector: 'app-back-office-form',
  imports: [
    BackBtnComponent,
    BackOfficeField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './back-office-form.html',
  styleUrl: './back-office-form.css',
})
export class BackOfficeForm {
  /**
   * The page's `data` is undefined until it is initialized, and again while an existing record is
   * being read, so whatever reads it through this input must cope with that.
   */
  readonly form = input.required<BackOfficeEditPage>();
}
