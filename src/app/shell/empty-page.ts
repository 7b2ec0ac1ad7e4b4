/*
 * Shows a toolbar with a back button and a message that there is nothing here yet. The heading is
 * the record's name if the navigation state brings one, and otherwise the translated title from
 * the route's data.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ItemViewState } from '../core/navigation/navigation-states';
import { onPageOpened } from '../core/navigation/on-page-opened';
import { BackBtnComponent } from '../shared/back-btn-component';
import { InfoBoxComponent } from '../shared/info-box-component';

/** Stands at the address of a page that is still to come. */
@Component({
  selector: 'app-empty-page',
  imports: [BackBtnComponent, InfoBoxComponent, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><app-back-btn /></ion-buttons>
        <ion-title>{{ name() || (title | translate) }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_NOTHING_YET' | translate" />
    </ion-content>
  `,
})
export class EmptyPage {
  /**
   * A translation key, read once when the page is created. Each route that uses this page has to
   * supply `title` in its data.
   */
  protected readonly title: string = inject(ActivatedRoute).snapshot.data['title'];
  /** Of the record that was to be shown. */
  protected readonly name = signal<string | undefined>(undefined);

  /**
   * State without `preData` sets the name to undefined, which also clears the name of an earlier
   * opening. An empty name falls back to the title as well, since the template uses `||`.
   */
  constructor() {
    onPageOpened<ItemViewState<{ name: string }>>((state) => this.name.set(state?.preData?.name));
  }
}
