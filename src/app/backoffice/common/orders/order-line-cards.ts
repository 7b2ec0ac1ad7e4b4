/*
 * Shows the lines of an order as cards under a translated title, with a button to add one. It
 * keeps no state of its own: what it shows is read from the `OrderLineList` it receives, and
 * clicks go back to that object's methods. One `canEdit` signal decides about the add button and
 * is passed to the cards, so both change together. The list state at the end gets the products
 * only once `stored.entries()` has a value.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderLineCard } from '../../../shared/records/order-line-card';
import { ListState } from '../view/list-state';
import { OrderLine } from './line-changes';
import { OrderLineList } from './order-line-list';

/** The template of an `OrderLineList`. In a form, the user can add, change and delete lines. */
@Component({
  selector: 'app-order-line-cards',
  imports: [IonButton, IonIcon, ListState, OrderLineCard, TranslatePipe],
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
    <app-list-state [list]="lines.stored" [shown]="lines.stored.entries() && lines.products()" />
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
   * Required, so the template can read it without a check for undefined. Angular throws if it is
   * read before the parent has bound it.
   */
  readonly list = input.required<OrderLineList<Line>>();
}
