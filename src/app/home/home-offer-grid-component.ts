/*
 * Draws a grid of buttons, four to a row, and opens the list of the chosen kind of offer. The
 * tiles are built once from `offerKinds` when the component is created; a click hands the tile's
 * path to `open`, which navigates forward.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { BackBtnState } from '../core/navigation/navigation-states';
import { firstIcons } from '../shared/pictures/first-icons';
import { offerKinds } from './offer-kinds';

/** One tile for each kind of offer. */
@Component({
  selector: 'home-offer-grid',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (tile of tiles; track tile.path) {
      <button type="button" class="pressable ion-activatable" (click)="open(tile.path)">
        <i aria-hidden="true" [innerHTML]="tile.drawing"></i>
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

    i {
      width: 28px;
      height: 28px;
      color: var(--ion-color-primary);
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

  // Inline drawings: eight `ion-icon` elements would delay the first cards.
  private readonly sanitizer = inject(DomSanitizer);
  /**
   * `sanitizer` has to be declared above this field, as initialisers run in order. Angular strips
   * SVG elements from `innerHTML` unless the string has gone through the bypass, which turns the
   * check off, so `firstIcons` may hold only markup that belongs to the app. The template tracks
   * the tiles by `path`, so two kinds must not share one.
   */
  protected readonly tiles = Object.values(offerKinds).map((kind) => ({
    ...kind,
    drawing: this.sanitizer.bypassSecurityTrustHtml(firstIcons[kind.icon]),
  }));

  protected open(path: string): void {
    // Travels as navigation state, so it doesn't become part of the path.
    const state: BackBtnState = { backbtn: true };
    void this.navController.navigateForward(path, { state });
  }
}
