/*
 * Draws any `ReportPage` from its `title`, `sections` and `foot_buttons`. Each field component
 * gets the page itself as its `form`, so the values stay with the page and none are kept here. The
 * button in the footer calls the page's own handler, which collects the values and starts the
 * download.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { EditField } from '../../form/edit-field';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { ViewToolbarComponent } from '../../shared/toolbars/view-toolbar-component';
import { ReportPage } from './report-page';

/** The form of a report, with the button that downloads it. */
@Component({
  selector: 'app-report-form',
  imports: [
    BackBtnComponent,
    EditField,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
    ViewToolbarComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let report = page();
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><app-back-btn /></ion-buttons>
        <ion-title>{{ report.title | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>

    <ion-content>
      @for (section of report.sections; track section) {
        <section>
          @if (section.title) {
            <h2>{{ section.title | translate }}</h2>
          }
          @for (field of section.fields; track field) {
            <app-edit-field [form]="report" [field]="field" />
          }
        </section>
      }
    </ion-content>

    <ion-footer class="ion-no-border">
      <app-view-toolbar [buttons]="report.foot_buttons" />
    </ion-footer>
  `,
  styleUrl: '../../form/edit-form.css',
})
export class ReportForm {
  /**
   * Sections and fields are tracked by object identity, so a page should keep the same objects:
   * new ones at each reading would build the inputs again. They are plain properties, not signals,
   * so replacing them later doesn't by itself redraw this OnPush component.
   */
  readonly page = input.required<ReportPage>();
}
