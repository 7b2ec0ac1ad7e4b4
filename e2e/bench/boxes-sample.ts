import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ListExpandableHeaderDirective } from '../../src/app/catalogue/common/list-expandable-header-directive';
import { DialogService } from '../../src/app/core/dialogs/dialog-service';
import { OdooService } from '../../src/app/core/server/odoo-service';
import { FormFieldInfoComponent } from '../../src/app/form/form-field-info-component';
import { openQrView } from '../../src/app/shared/dialogs/qr-view-component';
import { BackBtnComponent } from '../../src/app/shared/headers/back-btn-component';
import { NeedLoginBox } from '../../src/app/shared/loading/need-login-box';
import { ViewPagerComponent } from '../../src/app/shared/toolbars/view-pager-component';

@Component({
  selector: 'app-boxes-sample',
  imports: [
    BackBtnComponent,
    FormFieldInfoComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    ListExpandableHeaderDirective,
    NeedLoginBox,
    ViewPagerComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><app-back-btn /></ion-buttons>
        <ion-title>Agency {{ shownId() }}</ion-title>
        <ion-buttons slot="end"><ion-button (click)="openQr()">QR</ion-button></ion-buttons>
      </ion-toolbar>
      <div ListExpandableHeader [myScrollVanish]="content" class="ion-padding">
        <ion-button expand="block" fill="outline">Filter</ion-button>
      </div>
    </ion-header>
    <ion-content #content>
      <need-login [recoveryPosition]="{ isDirectPage: true, pageName: '/app/wall' }" />
      <app-form-field-info class="ion-padding-horizontal" [showWhen]="true" [msgVar]="notice" />
      @for (row of rows; track row) {
        <p class="ion-padding-horizontal">Row {{ row }}</p>
      }
    </ion-content>
    <ion-footer>
      <app-view-pager [id]="id()" [shownId]="shownId()" [pages]="[3, 7, 12]" (updateFunction)="show($event)" />
    </ion-footer>
  `,
})
export class BoxesSample {
  private readonly dialogs = inject(DialogService);
  private readonly odoo = inject(OdooService);

  protected readonly id = signal(3);
  protected readonly shownId = signal(3);
  protected readonly rows = [...Array(20).keys()];
  protected readonly notice = 'El campo <b>Nombre<img src="x" onerror="alert()"></b> es obligatorio';

  protected openQr(): void {
    void openQrView(this.dialogs, `/web/image/travel.agency/${this.shownId()}`);
  }

  protected async show(id: number): Promise<void> {
    const fields = JSON.stringify({ agency: ['name'], pager: [] });
    this.id.set(id);
    await this.odoo.sendRequestNormal(`/app/agency/${id}`, { fields }).then(
      () => this.shownId.set(id),
      () => this.id.set(this.shownId()),
    );
  }
}
