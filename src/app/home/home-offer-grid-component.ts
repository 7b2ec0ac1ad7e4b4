import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { BackBtnState } from '../core/navigation/navigation-states';
import { offerKinds } from './offer-kinds';

/** One tile for each kind of offer. */
@Component({
  selector: 'home-offer-grid',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (tile of tiles; track tile.path) {
      <button type="button" class="pressable ion-activatable" (click)="open(tile.path)">
        <ion-icon [name]="tile.icon" aria-hidden="true" />
        <span>{{ tile.label | translate }}</span>
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(4, minmax(0, 1fr));
      gap: 8px 6px;
      padding: 16px 12px;
      border-bottom: 1px solid var(--app-line);
    }

    button {
      display: grid;
      align-content: start;
      justify-items: center;
      gap: 4px;
      padding: 12px 1px 10px;
      border-radius: var(--app-radius);
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      color: inherit;
    }

    ion-icon {
      color: var(--ion-color-primary);
      font-size: 28px;
    }

    span {
      max-width: 100%;
      overflow: hidden;
      font-size: min(0.7188rem, 3.2vw);
      font-weight: 600;
      letter-spacing: -0.01em;
      line-height: 1rem;
      overflow-wrap: normal;
      text-align: center;
      text-overflow: ellipsis;
    }
  `,
})
export class HomeOfferGridComponent {
  private readonly navController = inject(NavController);

  protected readonly tiles = Object.values(offerKinds);

  protected open(path: string): void {
    const state: BackBtnState = { backbtn: true };
    void this.navController.navigateForward(path, { state });
  }
}
