/*
 * Shows one order's lines as cards, with a heading and, if the list can be edited, a button for
 * new ones. It keeps no state: texts, facts and lines are read from the `OrderLineList` it is
 * given, and clicks go back to that list's handlers. The cards stand outside the status block
 * below them, so lines added in the form stay visible while the stored ones load or after loading
 * failed. The "no data" box needs both: loaded entries and no product left after the unsaved
 * changes.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBoxComponent } from '../../shared/info-box-component';
import { ListEnd } from '../../shared/list-end';
import { LoadErrorBox } from '../../shared/load-error-box';
import { OrderLineCard } from '../../shared/order-line-card';
import { OrderLine } from './line-changes';
import { OrderLineList } from './order-line-list';

/** Draws the lines of an order, and lets a form add, change and delete them. */
@Component({
  selector: 'app-order-line-cards',
  imports: [InfoBoxComponent, IonButton, IonIcon, ListEnd, LoadErrorBox, OrderLineCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let lines = list();
    <header>
      <h2>{{ lines.title | translate }}</h2>
      @if (lines.canEdit()) {
        <ion-button size="small" (click)="lines.onClick_Form()">
          <ion-icon slot="start" name="add" aria-hidden="true" />
          {{ 'COMUN_BTN_ADD' | translate }}
        </ion-button>
      }
    </header>
    @for (line of lines.products(); track line.id) {
      <app-order-line-card
        [name]="line.name"
        [facts]="lines.factsOf(line)"
        [canEdit]="lines.canEdit()"
        (edit)="lines.onClick_Form(line)"
        (delete)="lines.onClickDelete(line)"
      />
    }
    @if (lines.stored.failed()) {
      <app-load-error-box (reload)="lines.stored.retry()" />
    } @else if (!lines.stored.entries()) {
      <app-list-end [busy]="true" />
    } @else if (!lines.products().length) {
      <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 8px 0 16px;
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding: 0 16px 8px;
    }

    h2 {
      margin: 0;
      font-size: 1.0625rem;
      font-weight: 650;
    }
  `,
})
export class OrderLineCards<Line extends OrderLine> {
  /**
   * The list object itself, not an array. The template reads its signals, such as `products`, so a
   * saved or deleted line redraws the cards under OnPush although this reference stays the same.
   */
  readonly list = input.required<OrderLineList<Line>>();
}
