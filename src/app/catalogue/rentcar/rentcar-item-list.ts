/*
 * Shows rental cars as offer cards and projects the features of each car into them. The shared
 * card list hands each car to the template, which asks for its facts and prints them as icon,
 * label and value. A tap on a card goes straight to the view page, with the pages of the current
 * list in the navigation state.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { ListPager } from '../../core/lists/list-pager';
import { PagerState } from '../../core/navigation/navigation-states';
import { OfferCards } from '../cards/offer-cards';
import { OfferItemList } from '../cards/offer-item-list';
import { CarFact, carFacts } from './car-facts';
import { RentcarCard, RentcarDataService } from './rentcar-data-service';

/** The cards of cars to rent, which show features in place of a description. */
@Component({
  selector: 'rentcar-item-list',
  imports: [IonIcon, OfferCards, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-offer-cards [list]="this">
      <ng-template let-car>
        @for (fact of getFacts(car); track fact.label) {
          <div>
            <ion-icon [name]="fact.icon" aria-hidden="true" />
            <b>{{ fact.label | translate }}{{ fact.value && ':' }}</b>
            {{ fact.value }}
          </div>
        }
      </ng-template>
    </app-offer-cards>
  `,
  styles: `
    ion-icon {
      margin-inline-end: 3px;
      color: var(--ion-color-primary);
      vertical-align: -2px;
    }

    b {
      font-weight: 650;
    }
  `,
})
export class RentcarItemList extends OfferItemList<RentcarCard> {
  private readonly navController = inject(NavController);
  private readonly facts = carFacts();
  protected readonly data = inject(RentcarDataService);
  override readonly height = 190;
  override readonly layout = 'car';

  /** Opens the view without loading the car first: the view loads it. */
  override onClick_View(id: number): void {
    // The state is built from the items loaded at the time of the tap, so items that arrive later
    // are not in it.
    const state: PagerState = { itemsPages: ListPager.getListofPages(this.items()) };
    void this.navController.navigateForward(`/app/transport/rentcar-view/${id}`, { state });
  }

  /** Mentions air conditioning only if the car has it. */
  protected getFacts(car: RentcarCard): CarFact[] {
    // flatMap lets one callback keep, change or drop a fact: a returned fact stays, and an empty
    // array removes it. Four facts of a car without air conditioning thus become three.
    return this.facts(car).flatMap((fact) => {
      if (fact.label !== 'RENTALCAR_CONDITIONED_AIR') return fact;
      // The copy leaves the original fact unchanged. With the empty value, the template prints the
      // label alone, without a colon.
      return car.conditioned_air ? { ...fact, value: '' } : [];
    });
  }
}
