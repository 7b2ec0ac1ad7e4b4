/*
 * Lets the user pick a country, a state and a price range, and closes with a search domain plus
 * the choice itself. `ngOnInit` restores an earlier choice and starts loading the entries; the
 * handlers then keep the signals `country`, `state` and `price` up to date. `filter` turns these
 * signals into both halves of the result. The states depend on the country, so they have to be
 * loaded again whenever it changes. A dismissal without a result means that nothing was decided,
 * which differs from the empty domain of `clean`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit, signal } from '@angular/core';
import type { RangeValue } from '@ionic/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRange } from '@ionic/angular/ion-range';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { OdooService } from '../../core/server/odoo-service';
import { toList } from '../../core/server/read-answer';
import { Domain, Many2onePair } from '../../core/server/records';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { DialogHeader } from '../../shared/dialogs/dialog-header';
import { SearchSelect } from '../../shared/fields/search-select';
import { EntryList } from '../../shared/loading/entry-list';

export type CommunityCriterion = 'country_Generic' | 'price_Generic';

interface PriceRange {
  lower: number;
  upper: number;
}

/** The chosen values, so that the dialog can show them again. */
export interface CommunityFilterConfig {
  /** The names of the chosen values, each in a list of its own. */
  filters: [string][];
  country_Generic?: Many2onePair;
  state_Generic?: Many2onePair;
  price_Generic?: PriceRange;
}

export interface CommunityFilterResult {
  current: Domain;
  currentConfig: CommunityFilterConfig;
}

/** The end of the price scale. Choosing it sets no upper limit. */
const maxPrice = 5000;

/** A dialog that filters a list by country, state and price range. */
@Component({
  selector: 'app-advanced-filter',
  imports: [DialogFooter, DialogHeader, IonContent, IonRange, SearchSelect, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './community-advanced-filter.html',
})
export class CommunityAdvancedFilter implements OnInit {
  private readonly odoo = inject(OdooService);
  private readonly modals = inject(ModalController);
  private readonly translate = inject(TranslateService);

  readonly listFilters = input.required<readonly CommunityCriterion[]>();
  readonly currentConfig = input<CommunityFilterConfig>();
  /** The field that links to the record with country and state; by default the listed record has them itself. */
  readonly suffix = input<string>();
  /** The field with the price. */
  readonly price_suffix = input<string>();

  protected readonly hasCountry = computed(() => this.listFilters().includes('country_Generic'));
  protected readonly hasPrice = computed(() => this.listFilters().includes('price_Generic'));
  protected readonly maxPrice = maxPrice;

  protected readonly country = signal<Many2onePair | null>(null);
  protected readonly state = signal<Many2onePair | null>(null);
  protected readonly price = signal<PriceRange | null>(null);
  protected readonly countries = new EntryList(() => this.search('res.country'));
  /**
   * The loader reads `country` when it runs, so the country must be set before `retry`. Without a
   * country it asks the server nothing.
   */
  protected readonly states = new EntryList(async () => {
    const country = this.country();
    const states = country ? await this.search('res.country.state', '', [['country_id', '=', country[0]]]) : [];
    // A country without states leaves nothing to choose, so a restored state must not stay in the
    // domain.
    if (!states.length) this.state.set(null);
    return states;
  });

  ngOnInit(): void {
    // Without criteria there is nothing to ask, so the dialog closes itself with no result.
    if (!this.listFilters().length) return this.close();
    const { country_Generic = null, state_Generic = null, price_Generic = null } = this.currentConfig() ?? {};
    // Stored values count only for the criteria on offer. With `price_Generic` alone, a stored
    // country is ignored and adds nothing to the domain.
    if (this.hasPrice()) this.price.set(price_Generic);
    if (!this.hasCountry()) return;
    this.country.set(country_Generic);
    this.state.set(state_Generic);
    this.countries.retry();
    this.states.retry();
  }

  protected onCountry(country: Many2onePair | null): void {
    this.country.set(country);
    // The state belongs to the previous country, and keeping it would combine two conditions that
    // no record meets.
    this.state.set(null);
    this.states.retry();
  }

  protected onPrice(price: RangeValue): void {
    // A range with two knobs reports an object with `lower` and `upper`. The type also allows a
    // plain number, which has no place in `price`.
    if (typeof price === 'object') this.price.set(price);
  }

  protected clean(): void {
    // Returns an empty domain rather than no result, so that the caller drops its former filter
    // instead of keeping it.
    this.close({ current: [], currentConfig: { filters: [] } });
  }

  protected filter(): void {
    this.close({ current: this.createDomain(), currentConfig: this.createConfig() });
  }

  protected close(result?: CommunityFilterResult): void {
    void this.modals.dismiss(result);
  }

  private createDomain(): Domain {
    // With the suffix 'partner_id' the country is compared in 'partner_id.country_id.id', without
    // one in 'country_id.id'.
    const prefix = this.suffix() ? `${this.suffix()}.` : '';
    const priceField = this.price_suffix() || 'website_price';
    const [country, state, price] = [this.country(), this.state(), this.price()];
    const domain: Domain = [];
    if (country) domain.push([`${prefix}country_id.id`, 'in', [String(country[0])]]);
    if (state) domain.push([`${prefix}state_id.id`, 'in', [String(state[0])]]);
    if (price) domain.push([priceField, '>=', price.lower]);
    // A range from 200 to 5000 gives only '>= 200', so dearer records still match; from 200 to
    // 1000 it also gives '<= 1000'.
    if (price && price.upper < maxPrice) domain.push([priceField, '<=', price.upper]);
    return domain;
  }

  private createConfig(): CommunityFilterConfig {
    const [country, state, price] = [this.country(), this.state(), this.price()];
    const priceLabel = this.translate.instant('SALE_VIEW_PRICELIST_ITEMLIST_LABEL_PRICE');
    // The order is country, state, price, and values not chosen drop out. The price appears as a
    // translated label, without its numbers.
    const names = [country?.[1], state?.[1], price && priceLabel].filter(Boolean);
    // Spreading null adds no key, so the config holds just the chosen values and `ngOnInit` fills
    // the gaps with null.
    return {
      filters: names.map((name): [string] => [name]),
      ...(country && { country_Generic: country }),
      ...(state && { state_Generic: state }),
      ...(price && { price_Generic: price }),
    };
  }

  private async search(model: string, ...args: unknown[]): Promise<Many2onePair[]> {
    return toList(await this.odoo.callPublic(model, 'name_search', args, { limit: 0 }));
  }
}
