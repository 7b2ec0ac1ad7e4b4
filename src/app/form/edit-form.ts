/*
 * Connects a form's page object with the template that draws it. The class has no state or logic
 * of its own, so loading, checking and saving remain with the `BackOfficeEditPage` it is given.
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
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { BackOfficeEditPage } from './back-office-edit-page';
import { EditField } from './edit-field';

/** Draws a form. Projected content, such as order lines, appears below the fields. */
@Component({
  selector: 'app-edit-form',
  imports: [
    BackBtnComponent,
    EditField,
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
  templateUrl: './edit-form.html',
  styleUrl: './edit-form.css',
})
export class EditForm {
  /**
   * Needs the whole page, not just a `FieldHolder` as `EditField` does, because title, sections,
   * load error and save handler belong to the page. The template can use only its public members,
   * so those must not become protected.
   */
  readonly form = input.required<BackOfficeEditPage>();
}
