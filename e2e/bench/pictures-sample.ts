import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '../../src/app/core/dialogs/dialog-service';
import { openShareMenu, SharedRecord } from '../../src/app/shared/dialogs/share-social-menu-component';
import { FallbackPicture } from '../../src/app/shared/pictures/fallback-picture';
import { openPicture } from '../../src/app/shared/pictures/picture-viewer';
import { SlideRow } from '../../src/app/shared/pictures/slide-row';

@Component({
  selector: 'app-pictures-sample',
  imports: [FallbackPicture, IonButton, IonCard, IonContent, IonIcon, SlideRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      @for (record of records; track record) {
        <ion-button [attr.aria-label]="'share ' + record.name" (click)="share($event, record)">
          <ion-icon slot="icon-only" name="share-social-outline" aria-hidden="true" />
        </ion-button>
      }
      <ion-button (click)="open(pictures[0])">open</ion-button>
      <ion-button (click)="open('/missing.png')">open missing</ion-button>
      <ion-button (click)="badge.set(pictures[1])">change badge</ion-button>
      <img class="badge" alt="" fallbackPicture="imagenerrorpelarin.png" height="24" [src]="badge()" />

      <app-slide-row class="cards">
        @for (picture of pictures; track picture) {
          <ion-card button style="width: 180px">
            <img alt="" fallbackPicture="slide_image_error.png" height="100" [src]="picture" />
            <p>{{ picture }}</p>
          </ion-card>
        }
      </app-slide-row>

      <app-slide-row class="ion-padding" [pages]="pictures.length">
        @for (picture of pictures; track picture) {
          <img alt="" [src]="picture" />
        }
      </app-slide-row>
    </ion-content>
  `,
})
export class PicturesSample {
  private readonly dialogs = inject(DialogService);

  protected readonly records: SharedRecord[] = [
    { display_name: '[H1] Hotel Sol & Mar', name: 'hotel', website_url: '/destiny/1' },
    { display_name: false, name: 'flight', website_url: false },
  ];
  protected readonly pictures = [1, 2, 3, 4, 5].map((id) => `/web/image/travel.destiny/${id}/image`);
  protected readonly badge = signal('');

  protected open(src: string): void {
    void openPicture(this.dialogs, src, 'Valle de Viñales');
  }

  protected share(event: Event, record: SharedRecord): void {
    void openShareMenu(this.dialogs, event, record);
  }
}
