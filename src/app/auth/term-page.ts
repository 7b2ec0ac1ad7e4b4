import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalConfigService } from '../core/settings/local-config-service';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { TermsEn } from './terms-en';
import { TermsEs } from './terms-es';

/** The terms and conditions. They are long, so only those in the app's language are loaded. */
@Component({
  selector: 'app-term',
  imports: [BackBtnComponent, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TermsEn, TermsEs, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <app-back-btn />
        </ion-buttons>
        <ion-title>{{ 'TERM_TITLE' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>

    <ion-content class="ion-padding">
      @if (lang === 'es') {
        @defer (on immediate) {
          <app-terms-es />
        }
      } @else {
        @defer (on immediate) {
          <app-terms-en />
        }
      }
    </ion-content>
  `,
  // The Spanish title needs the full width of a small phone.
  styles: 'ion-title { padding-inline-end: 0; }',
})
export class TermPage {
  /**
   * Read once when the page is created, so an open page keeps its language. Any value other than
   * 'es' gives the English terms.
   */
  protected readonly lang = inject(LocalConfigService).getLang();
}
