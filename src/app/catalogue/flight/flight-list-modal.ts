import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBoxComponent } from '../../shared/info-box-component';
import { FlightRecord } from '../services/flight-data-service';
import { FlightCard } from './flight-card';
import type { FlightListPage } from './flight-list-page';

/** The flights of one way. A tap picks one on the page at once. */
@Component({
  selector: 'app-modal-flight-list',
  imports: [
    FlightCard,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-title>{{ (go() ? 'PELARIN_GO_FLIGHT' : 'PELARIN_RETURN_FLIGHT') | translate }}</ion-title>
        <ion-buttons slot="end">
          <ion-button [attr.aria-label]="'COMUN_LABEL_CLOSE' | translate" (click)="close(false)">
            <ion-icon slot="icon-only" name="close-circle-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @for (flight of flights(); track flight.id) {
        <app-flight-card [flight]="flight" [checked]="flight.id === selected()?.id" (click)="pick(flight)" />
      } @empty {
        <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
      }
    </ion-content>
    <ion-footer class="ion-no-border">
      <ion-toolbar>
        <ion-button slot="end" fill="clear" (click)="close(true)">
          <ion-icon slot="start" name="checkmark-circle-outline" aria-hidden="true" />
          {{ 'COMUN_BTN_OK' | translate }}
        </ion-button>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    ion-content {
      --padding-start: 8px;
      --padding-end: 8px;
      --padding-bottom: 16px;
    }

    app-flight-card {
      margin-bottom: 12px;
    }
  `,
})
export class FlightListModal {
  private readonly modals = inject(ModalController);

  /** The way out; otherwise the way back. */
  readonly go = input.required<boolean>();
  readonly page = input.required<FlightListPage>();

  protected readonly flights = computed(() => (this.go() ? this.page().datas_go() : this.page().datas_return()));
  protected readonly selected = computed(() =>
    this.go() ? this.page().selected_item_go() : this.page().selected_item_return(),
  );

  protected pick(flight: FlightRecord): void {
    if (this.go()) this.page().itemGoSelected(flight);
    else this.page().itemReturnSelected(flight);
  }

  protected close(isDone: boolean): void {
    void this.modals.dismiss(isDone);
  }
}
