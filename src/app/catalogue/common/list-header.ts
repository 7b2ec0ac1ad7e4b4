/*
 * Builds a header from a toolbar and a block for projected content. The start slot holds either
 * the back button or the menu button, and the end slot has both header buttons switched on. The
 * host has no box of its own, so the ion-header is laid out as if it stood directly in the page.
 * The folding directive sits on the lower block rather than on the toolbar, and gets its scroll
 * area through an input.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { MenuBtnComponent } from '../../shared/headers/menu-btn-component';
import { HeaderButtonsComponent } from './header-buttons-component';
import { ListExpandableHeaderDirective } from './list-expandable-header-directive';

/** The title bar of a list. Projected content goes below it, and is hidden while the user scrolls `content` down. */
@Component({
  selector: 'app-list-header',
  imports: [
    BackBtnComponent,
    HeaderButtonsComponent,
    IonButtons,
    IonHeader,
    IonTitle,
    IonToolbar,
    ListExpandableHeaderDirective,
    MenuBtnComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="start">
          @if (hasBackButton()) {
            <app-back-btn />
          } @else {
            <app-menu-btn />
          }
        </ion-buttons>
        <ion-title>{{ heading() | translate }}</ion-title>
        <ion-buttons slot="end">
          <app-header-buttons [showQRScan]="true" [showWall]="true" />
        </ion-buttons>
      </ion-toolbar>
      <div ListExpandableHeader [myScrollVanish]="content()"><ng-content /></div>
    </ion-header>
  `,
  styles: `
    :host {
      display: contents;
    }

    /* Hides the previous page while an iPhone slides it in or out. */
    div {
      background: var(--ion-toolbar-background);
    }

    /* The buttons after the title have their own padding. */
    ion-title {
      padding-inline-end: 0;
    }
  `,
})
export class ListHeader {
  /** A translation key. */
  readonly heading = input.required<string>();
  /** Shows the back button in place of the menu button. */
  readonly hasBackButton = input(false);
  /**
   * Has to be bound, but may be undefined: a page that finds its IonContent with a view query has
   * none until its view is created. The value goes unchanged to myScrollVanish, which therefore
   * has to accept undefined too.
   */
  readonly content = input.required<IonContent | undefined>();
}
