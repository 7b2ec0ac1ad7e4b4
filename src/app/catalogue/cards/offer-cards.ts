/*
 * Draws the cards of an `OfferItemList` little by little. A change of the items recomputes
 * `blocks` at once, and then an effect requests a frame for each further block until `drawn`
 * matches the number of items. Cards still to come are replaced by padding of their minimum
 * height, so the length of the page changes little meanwhile. The spinner, the button and the
 * notice for an empty list follow the signals of the list.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  effect,
  input,
  linkedSignal,
  TemplateRef,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { CatalogueRecord } from '../services/catalogue-records';
import { OfferCardBlock } from './offer-card-block';
import { OfferItemList } from './offer-item-list';

/**
 * Cards per block: seven items make blocks of 3, 3 and 1.
 */
const BLOCK = 3;

/** The template of an `OfferItemList`. A projected template replaces the description on each card. */
@Component({
  selector: 'app-offer-cards',
  imports: [InfoBoxComponent, IonButton, IonSpinner, OfferCardBlock, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let cards = list();
    @if (cards.isLoading()) {
      <ion-spinner name="lines" color="dark" [attr.aria-label]="'COMUN_LOADING_DATA' | translate" />
    }
    <!-- The padding reserves the space of cards that are not drawn yet. -->
    <div
      role="list"
      [style.--card-height.px]="cards.height"
      [style.padding-bottom.px]="(cards.items().length - drawn()) * cards.height"
    >
      @for (block of blocks(); track $index) {
        <app-offer-card-block [list]="cards" [records]="block" [facts]="facts()" />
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

    @media (min-width: 720px) {
      div {
        display: grid;
        grid-template-columns: repeat(auto-fill, minmax(320px, 1fr));
        column-gap: 12px;
      }
    }

    ion-spinner {
      display: block;
      margin: 16px auto;
    }

    ion-button {
      display: block;
      width: fit-content;
      height: 44px;
      margin: 0 0 0 auto;
    }
  `,
})
export class OfferCards<T extends CatalogueRecord> {
  readonly list = input.required<OfferItemList<T>>();
  /**
   * `undefined` unless the list projects a template, as `AgencyItemList` does.
   */
  protected readonly facts = contentChild(TemplateRef);

  /** Each frame adds one block: a whole page of cards at once would make scrolling stutter. */
  protected readonly blocks = linkedSignal<readonly T[], readonly (readonly T[])[]>({
    source: () => this.list().items(),
    // Starts from the blocks already drawn, so new items don't send the list back to a single
    // block. The first run has no previous value and gives one block; a shorter list loses its
    // surplus blocks immediately.
    computation: (items, previous) => grow(previous?.value ?? [], items),
  });
  protected readonly drawn = computed(() => this.blocks().reduce((sum, block) => sum + block.length, 0));

  constructor() {
    // Reads `drawn` and the items, so it runs again after each block that adds cards, which
    // requests the next frame. If the items change while a frame is waiting, two frames may follow
    // each other; that adds blocks sooner, but `grow` doesn't go past the last item.
    effect(() => {
      if (this.drawn() === this.list().items().length) return;
      // Reads the items again, since the list may have changed before this frame.
      requestAnimationFrame(() => this.blocks.update((blocks) => grow(blocks, this.list().items())));
    });
  }
}

/** Adds a block. Blocks with unchanged cards keep their identity, so that they are not drawn again. */
function grow<T>(blocks: readonly (readonly T[])[], items: readonly T[]): readonly (readonly T[])[] {
  // One block more than before, but no more than the items fill: with seven items, one block
  // becomes min(2, 3) = 2. An empty list gives no blocks.
  const length = Math.min(blocks.length + 1, Math.ceil(items.length / BLOCK));
  return Array.from({ length }, (_, index) => {
    const cards = items.slice(index * BLOCK, (index + 1) * BLOCK);
    const block = blocks[index];
    // Cards are compared by identity, so a reloaded record counts as changed. When five items
    // become seven, the first block is kept, but the second grows from two cards to three and is
    // replaced. For an added block, `block` is `undefined` and the length comparison fails.
    const isKept = block?.length === cards.length && block.every((card, position) => card === cards[position]);
    return isKept ? block : cards;
  });
}
