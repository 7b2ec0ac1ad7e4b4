/*
 * Draws one record with the settings of the list it belongs to. The card holds no state of its
 * own: the layout, the numbers and the reaction to a tap all come from `list`, whose
 * `onClick_View` ignores taps just after the cards have moved. The offer fields are partial in the
 * type, so records without them, such as agencies, fit too.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, TemplateRef } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { VoteButtons } from '../../shared/changes/vote-buttons';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';
import { AgencyDataService } from '../services/agency-data-service';
import { CatalogueRecord, OfferRecord } from '../services/catalogue-records';
import { OfferCounts } from './offer-counts';
import { OfferItemList } from './offer-item-list';

/** A tap anywhere on the card opens the record. For keyboards and screen readers, the name is a button. */
@Component({
  selector: 'app-offer-card',
  imports: [FallbackPicture, NgTemplateOutlet, NoFalsePipe, OfferCounts, TranslatePipe, VoteButtons],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'pressable ion-activatable',
    role: 'listitem',
    '[class]': 'list().layout',
    '(click)': 'list().onClick_View(record().id)',
  },
  templateUrl: './offer-card.html',
  styleUrl: './offer-card.css',
})
export class OfferCard<T extends CatalogueRecord & Partial<OfferRecord>> {
  private readonly agencies = inject(AgencyDataService);

  readonly list = input.required<OfferItemList<T>>();
  readonly record = input.required<T>();
  readonly facts = input<TemplateRef<unknown>>();

  /**
   * A template can only reach members of its component, so the imported function is repeated here.
   */
  protected readonly showMoney = showMoney;
  /**
   * Stays `undefined` if the list has no `counts` method, as with lodgings. That differs from an
   * empty array, which a list returns when its edition shows no numbers.
   */
  protected readonly counts = computed(() => this.list().counts?.(this.record()));

  protected getImgAgency(id: number): string {
    return this.agencies.getImgAgency(id, 20, 20);
  }
}
