import { ChangeDetectionStrategy, Component, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { PictureService } from '../core/device/picture-service';
import { Many2onePair } from '../core/server/records';
import { OdooService } from '../core/server/odoo-service';
import { MenuBtnComponent } from '../shared/menu-btn-component';

interface Destination {
  id: number;
  name: string;
  zone_id: false | Many2onePair;
}

/** Where everybody starts: what the business recommends to travel to. */
@Component({
  selector: 'app-home',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    MenuBtnComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home-page.html',
  styleUrl: './home-page.css',
})
export class HomePage {
  private readonly odoo = inject(OdooService);
  private readonly srvPicture = inject(PictureService);

  protected readonly title = environment.editionName;
  protected readonly destinations = resource({ loader: () => this.getDestinations() });

  protected imageOf(destination: Destination): string {
    return this.srvPicture.getImageURL(destination.id, 'travel.destiny', 'image', 0, 400);
  }

  private async getDestinations(): Promise<Destination[]> {
    const reply = await this.odoo.sendRequestNormal<{ items: Destination[] }>('/app/fav/destinies', {
      fields: JSON.stringify({ items: ['name', 'zone_id'], pager: [] }),
      step: '5',
      page: '1',
    });
    return reply.items;
  }
}
