/*
 * Offers grouping, filters, specializations, favorites and sorting for a list, and reports each
 * choice to the page through outputs. It doesn't load the list itself; the page passes in the
 * options and current values and reacts to what is emitted. Two things are kept here: the loaded
 * specializations and the last choice in the advanced filter. That filter runs in a dialog, whose
 * result is split into a config, stored for the next opening, and a domain, emitted to the page.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  model,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { SearchSelect } from '../../shared/fields/search-select';
import {
  ListFilterOption,
  ListGroupOption,
  ListOrderOption,
  ListToolbarComponent,
} from '../../shared/toolbars/list-toolbar-component';
import { ToolbarButton } from '../../shared/toolbars/toolbar-button';
import {
  CommunityAdvancedFilter,
  CommunityCriterion,
  CommunityFilterConfig,
  CommunityFilterResult,
} from './community-advanced-filter';

interface Specialization {
  id: number;
  name: string;
}

/** The toolbar above a list of community members. It shows only the controls that the page has set up. */
@Component({
  selector: 'app-list-toolbar',
  imports: [IonIcon, ListToolbarComponent, SearchSelect, ToolbarButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './community-list-toolbar.html',
  styles: `
    .favorites {
      display: flex;
      gap: 6px;
      align-items: center;
      padding: 5px 8px;
      border: 1px solid var(--app-line);
      border-radius: 12px;
      background: none;
      color: var(--ion-text-color);
      font: 0.875rem var(--ion-font-family);
    }

    .favorites[aria-pressed='true'] {
      border-color: var(--ion-color-danger);
    }
  `,
})
export class CommunityListToolbar<Condition = Domain> implements OnInit {
  /**
   * `Condition` is whatever the page attaches to its filter options. It is a domain by default,
   * but a page may use another type, such as a boolean.
   */
  private readonly dialogs = inject(DialogService);
  private readonly odoo = inject(OdooService);
  private readonly translate = inject(TranslateService);

  /** The numbers of loaded and of matching members. */
  readonly datasTotal = input(0);
  readonly pagerTotal = input(0);

  readonly groupbyList = input<readonly ListGroupOption[]>([]);
  readonly groupbyValue = input<ListGroupOption>();
  readonly ChangeListGroup = output<ListGroupOption>();

  readonly filterbyList = input<readonly ListFilterOption<Condition>[]>([]);
  readonly filterbyValue = input<ListFilterOption<Condition>>();
  /** The advanced filter emits a domain. */
  readonly ChangeListFilter = output<ListFilterOption<Condition> | Domain>();

  readonly advancedFilterModalList = input<readonly CommunityCriterion[]>([]);
  readonly advancedFilterSuffix = input<string>();
  readonly advancedPriceSuffix = input<string>();
  /**
   * Lasts as long as the toolbar does, so the dialog can reopen with the previous choice.
   */
  private readonly advancedFilterModalStatus = signal<CommunityFilterConfig>({ filters: [] });
  /**
   * Each name sits in a list of its own, which `join` turns into plain text: [['Country 52'],
   * ['Norte']] reads 'Country 52, Norte'.
   */
  protected readonly advancedFilters = computed(() => this.advancedFilterModalStatus().filters.join(',\u00a0'));

  readonly specializationShow = input(false, { transform: booleanAttribute });
  readonly specializationValue = model<readonly Specialization[]>([]);
  readonly ChangeListSpecialization = output<readonly Specialization[]>();
  protected readonly specializationList = signal<readonly Specialization[]>([]);

  readonly showfilterFavorites = input(false, { transform: booleanAttribute });
  readonly filterFavorites = model(false);
  readonly ChangeFavorites = output<boolean>();

  readonly orderbyList = input<readonly ListOrderOption[]>([]);
  readonly orderbyValue = input<ListOrderOption | readonly ListOrderOption[]>();
  readonly orderMultiple = input(false, { transform: booleanAttribute });
  /** Emits a list if `orderMultiple` is set. */
  readonly ChangeListOrder = output<ListOrderOption | readonly ListOrderOption[]>();
  /**
   * Brings the three forms of the input together: no value gives an empty list, one order a list
   * of one, and a list stays as it is.
   */
  protected readonly orders = computed(() => [this.orderbyValue() ?? []].flat() as ListOrderOption[]);
  /**
   * Copies the options, so the translated name reaches the choices while the page's own options
   * keep their translation keys.
   */
  protected readonly orderChoices = computed(() =>
    this.orderbyList().map((order) => ({ ...order, name: this.translate.instant(order.name) as string })),
  );

  ngOnInit(): void {
    // Checked once at the start, so the page must set `specializationShow` from the beginning for
    // the choices to load.
    if (!this.specializationShow()) return;
    // The toolbar stays usable if this read fails; the list of specializations is then simply
    // empty.
    this.odoo.searchRead<Specialization>('tesmari.specialization', [], ['name'], 0).then(
      ({ records }) => this.specializationList.set(records),
      () => undefined,
    );
  }

  protected namesOf(entries: readonly { name: string }[]): string {
    return entries.map(({ name }) => this.translate.instant(name)).join(',\u00a0');
  }

  protected onSpecializations(chosen: readonly Specialization[]): void {
    // Setting the model also notifies a two-way binding. The separate output serves pages that
    // listen for the change alone.
    this.specializationValue.set(chosen);
    this.ChangeListSpecialization.emit(chosen);
  }

  protected onFavorites(): void {
    this.filterFavorites.update((isOn) => !isOn);
    // Emits the value after the switch: the first tap turns false into true and emits true.
    this.ChangeFavorites.emit(this.filterFavorites());
  }

  protected readonly onClick_AdvancedFilter = oneAtATime(async () => {
    // The keys match the names of the dialog's inputs, so renaming one there means renaming it
    // here.
    const filter = {
      listFilters: this.advancedFilterModalList(),
      currentConfig: this.advancedFilterModalStatus(),
      suffix: this.advancedFilterSuffix(),
      price_suffix: this.advancedPriceSuffix(),
    };
    const options = { label: 'COMUN_FILTERBY', cssClass: 'customAlertBig' };
    const result = await this.dialogs.ask<CommunityFilterResult>(CommunityAdvancedFilter, filter, options);
    // No result means that the dialog was dismissed, so the former filter stays. Clearing does
    // return a result, with an empty domain, and goes on to the page.
    if (!result) return;
    // Stored before emitting, so the names on display already fit the filter when the page reacts.
    this.advancedFilterModalStatus.set(result.currentConfig);
    this.ChangeListFilter.emit(result.current);
  });
}
