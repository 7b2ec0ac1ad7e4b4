/*
 * Draws one block of cards and passes the list and the optional template on to each card.
 * `OfferCards` cuts the blocks, with at most three cards in each. The role `none` takes the block
 * out of the accessibility tree, so that the cards count as items of the surrounding list.
 */
import { ChangeDetectionStrategy, Component, input, TemplateRef } from '@angular/core';
import { CatalogueRecord } from '../services/catalogue-records';
import { OfferCard } from './offer-card';
import { OfferItemList } from './offer-item-list';

/** A few cards of a list with their own change detection and layout, so that long lists stay fast. */
@Component({
  selector: 'app-offer-card-block',
  imports: [OfferCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'none' },
  template: `
    @for (record of records(); track record.id) {
      <app-offer-card [list]="list()" [record]="record" [facts]="facts()" />
    }
  `,
  styles: `
    :host {
      display: block;
      contain: layout style;
    }

    app-offer-card {
      margin-bottom: 12px;
    }

    /* On wide screens, the cards of all blocks share one grid. */
    @media (min-width: 720px) {
      :host {
        display: contents;
      }
    }
  `,
})
export class OfferCardBlock<T extends CatalogueRecord> {
  readonly list = input.required<OfferItemList<T>>();
  /**
   * Compared by identity: a new array updates the block, while a change inside the same array goes
   * unnoticed.
   */
  readonly records = input.required<readonly T[]>();
  readonly facts = input<TemplateRef<unknown>>();
}
