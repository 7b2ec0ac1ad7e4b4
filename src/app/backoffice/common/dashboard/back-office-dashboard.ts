/*
 * Draws a heading and a two-column grid of buttons from inputs that the page around it supplies. A
 * computed filter drops the accounting cards until showAccounting is true, and a tap on a
 * remaining card hands its path to Ionic's NavController. The component reads nothing about the
 * user itself, so both flags have to come from outside.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { BackBtnComponent } from '../../../shared/headers/back-btn-component';
import { MenuBtnComponent } from '../../../shared/headers/menu-btn-component';

export interface DashboardCard {
  /** A translation key. */
  label: string;
  icon: string;
  /**
   * Where a tap leads, and also the key by which the template tracks the cards, so within one
   * dashboard it has to be unique.
   */
  path: string;
  /** Shows the card to accounting staff only. */
  forAccounting?: true;
}

/** The start page of an area, with a card for each of its lists. */
@Component({
  selector: 'app-back-office-dashboard',
  imports: [
    BackBtnComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    MenuBtnComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          @if (have_backButton()) {
            <app-back-btn />
          } @else {
            <app-menu-btn />
          }
        </ion-buttons>
        <ion-title>{{ heading() | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div>
        @for (card of shownCards(); track card.path) {
          <button type="button" (click)="onClick_card(card)">
            <ion-icon [name]="card.icon" aria-hidden="true" />
            {{ card.label | translate }}
          </button>
        }
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }

    div {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      grid-auto-rows: 1fr;
      gap: 12px;
      max-width: 560px;
      margin: 0 auto;
      padding: 16px;
    }

    button {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: 10px;
      min-height: 133px;
      padding: 12px 4px;
      border-radius: var(--app-radius);
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      color: inherit;
      /* With large text settings, most words still fit. */
      font-size: min(0.875rem, 5.8vw);
      font-weight: 650;
      line-height: 1.3;
      overflow-wrap: anywhere;
    }

    ion-icon {
      flex: none;
      padding: 14px;
      border-radius: 50%;
      background: rgba(var(--ion-color-primary-rgb), 0.12);
      color: var(--ion-color-primary);
      font-size: 28px;
    }
  `,
})
export class BackOfficeDashboard {
  private readonly navController = inject(NavController);

  /** A translation key. */
  readonly heading = input.required<string>();
  /**
   * Shown in the order given, since the filter takes cards out but does not sort them.
   */
  readonly cards = input.required<readonly DashboardCard[]>();
  /**
   * While false, the menu button stands in the place of the back button.
   */
  readonly have_backButton = input(false);
  /**
   * False unless told otherwise, so while the user is still being read the accounting cards are
   * missing rather than shown too early.
   */
  readonly showAccounting = input(false);

  /**
   * Follows both inputs, so the page need not pass new cards when the flag changes. Of three cards
   * with one marked forAccounting, two are shown while the flag is false and all three once it
   * turns true.
   */
  protected readonly shownCards = computed(() =>
    this.cards().filter(({ forAccounting }) => !forAccounting || this.showAccounting()),
  );

  /**
   * Nobody waits for the navigation, so its outcome is not looked at here.
   */
  protected onClick_card({ path }: DashboardCard): void {
    void this.navController.navigateForward(path);
  }
}
