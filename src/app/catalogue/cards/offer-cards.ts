import {
  ChangeDetectionStrategy,
  Component,
  contentChild,
  effect,
  input,
  linkedSignal,
  TemplateRef,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBoxComponent } from '../../shared/info-box-component';
import { CatalogueRecord } from '../services/catalogue-records';
import { OfferCard } from './offer-card';
import { OfferItemList } from './offer-item-list';

const PER_FRAME = 2;

/** Draws a list of cards. A template inside replaces the description on each card. */
@Component({
  selector: 'app-offer-cards',
  imports: [InfoBoxComponent, IonButton, IonSpinner, OfferCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let cards = list();
    @if (cards.isLoading()) {
      <ion-spinner name="lines" color="dark" [attr.aria-label]="'COMUN_LOADING_DATA' | translate" />
    }
    <!-- Cards that are still to be drawn have their room already. -->
    <div
      role="list"
      [style.--card-height.px]="cards.height"
      [style.padding-bottom.px]="(cards.items().length - drawn().length) * cards.height"
    >
      @for (record of drawn(); track record.id) {
        <app-offer-card [list]="cards" [record]="record" [facts]="facts()" />
      }
    </div>
    @if (cards.accordeon() && (cards.itemsList()?.length ?? 0) > cards.max2see) {
      <ion-button fill="clear" size="small" (click)="cards.changeAccordeon()">
        {{ (cards.seeMore() ? 'COMUN_SEE_MORE' : 'COMUN_SEE_LESS') | translate }}
      </ion-button>
    }
    @if (cards.hasLoadList() && !cards.isLoading() && !cards.itemsList()?.length) {
      <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    /* On a phone no grid: it would be laid out as a whole for each new card. */
    div {
      display: flex;
      flex-direction: column;
      gap: 12px;
    }

    @media (min-width: 720px) {
      div {
        display: grid;
        grid-template-columns: repeat(auto-fill, minmax(320px, 1fr));
      }
    }

    ion-spinner {
      display: block;
      margin: 16px auto;
    }

    ion-button {
      display: block;
      width: fit-content;
      margin: 4px 0 0 auto;
    }
  `,
})
export class OfferCards<T extends CatalogueRecord> {
  readonly list = input.required<OfferItemList<T>>();
  protected readonly facts = contentChild(TemplateRef);

  /** New cards join a few in each frame: a whole page of them at once would be felt while scrolling. */
  protected readonly drawn = linkedSignal<readonly T[], readonly T[]>({
    source: () => this.list().items(),
    computation: (items, previous) => items.slice(0, (previous?.value.length ?? 0) + PER_FRAME),
  });

  constructor() {
    effect(() => {
      const items = this.list().items();
      const count = this.drawn().length;
      if (count < items.length) requestAnimationFrame(() => this.drawn.set(items.slice(0, count + PER_FRAME)));
    });
  }
}
