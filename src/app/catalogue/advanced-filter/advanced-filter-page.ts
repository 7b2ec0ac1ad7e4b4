import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { dayAfter, dayjs, today, todayOrLater } from '../../core/language/dates';
import { Domain } from '../../core/server/records';
import { CalendarPicker } from '../../shared/dates/calendar-picker';
import { DayRange } from '../../shared/dates/calendar-picker-dialog';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { DialogHeader } from '../../shared/dialogs/dialog-header';
import { ChoiceField } from '../../shared/fields/choice-field';
import { RoomRows } from '../../shared/fields/room-rows';
import { SearchSelect } from '../../shared/fields/search-select';
import { createAdvancedCriteria, criteriaOnScreen } from './advanced-criteria';
import { AdvancedCriterion, AdvancedFilterConfig, PriceContext } from './advanced-criterion';
import { NumberField } from './number-field';

/** The result of the dialog. Some criteria add a key of their own. */
export interface AdvancedFilterResult {
  current: Domain;
  currentConfig: AdvancedFilterConfig;
  currentContext: PriceContext | null;
  [key: string]: unknown;
}

/** A dialog with the criteria that the page names in `listFilters`. Resolves with undefined when the user leaves it. */
@Component({
  selector: 'app-advanced-filter',
  imports: [
    ChoiceField,
    DateMultiFormatPipe,
    DialogFooter,
    DialogHeader,
    IonContent,
    IonIcon,
    NumberField,
    RoomRows,
    SearchSelect,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './advanced-filter-page.html',
  styleUrl: './advanced-filter-page.css',
})
export class AdvancedFilterPage implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly calendar = inject(CalendarPicker);

  readonly listFilters = input.required<readonly string[]>();
  /** The conditions of the last result. Not read: `currentConfig` contains the same choices. */
  readonly current = input<Domain>();
  /** The choices of the last result, shown again when the dialog opens. */
  readonly currentConfig = input<AdvancedFilterConfig>();

  protected readonly criteria = createAdvancedCriteria();
  protected readonly shown = computed(() =>
    criteriaOnScreen.filter((name) => this.listFilters().includes(name)).map((name) => this.criteria[name]),
  );
  protected readonly hasRooms = computed(() => {
    const { rooms_number, lodging_origin, package_origin } = this.criteria;
    const shown: readonly unknown[] = this.shown();
    return shown.includes(rooms_number) && (shown.includes(lodging_origin) || shown.includes(package_origin));
  });
  protected readonly night = computed(() => {
    const { start, end } = this.getStay();
    return dayjs.utc(end).diff(dayjs.utc(start), 'day');
  });

  /** The criteria that apply. The last day of a stay also needs the first one, which the page may not name. */
  private readonly active = computed(() =>
    Object.entries<AdvancedCriterion>(this.criteria).filter(
      ([name]) => this.listFilters().includes(name) || (name === 'checkin' && this.listFilters().includes('checkout')),
    ),
  );

  ngOnInit(): void {
    if (!this.listFilters().length) return this.close(false);
    for (const criterion of this.shown()) if (criterion.kind === 'choice') criterion.list.retry();
    this.retoreConfig();
  }

  protected async openCheckinCalendar(): Promise<void> {
    const { start, end } = this.getStay();
    const day = await this.calendar.pickDay(start);
    if (day) this.setStay({ start: day, end });
  }

  protected async openCheckoutCalendar(): Promise<void> {
    const stay = await this.calendar.pickRange(this.getStay(), today());
    if (stay) this.setStay(stay);
  }

  protected onClick_Ok(): void {
    // The dialog may be open since yesterday.
    this.setStay(this.getStay());
    const results = this.active().map(([, criterion]) => criterion.getResult());
    this.close({
      current: this.active().flatMap(([, criterion]) => criterion.domain()),
      currentConfig: this.createConfig(),
      currentContext: this.criteria.price.toContext(),
      ...Object.assign({}, ...results),
      ...(this.hasRooms() && { rooms_data: this.criteria.rooms_number.rooms() }),
    });
  }

  protected onClick_Clean(): void {
    const results = this.active().map(([, criterion]) => criterion.getCleanResult());
    this.close({
      current: [],
      currentConfig: { filters: [] },
      currentContext: null,
      ...Object.assign({}, ...results),
    });
  }

  protected close(result?: AdvancedFilterResult | false): void {
    // Ionic's ModalController cannot dismiss a dialog that is still opening.
    void this.host.closest('ion-modal')!.dismiss(result);
  }

  private createConfig(): AdvancedFilterConfig {
    return {
      filters: this.active().flatMap(([, criterion]) => criterion.names()),
      ...Object.assign({}, ...this.active().map(([name, criterion]) => criterion.toConfig(name))),
    };
  }

  private retoreConfig(): void {
    const config = this.currentConfig();
    if (config) for (const [name, criterion] of this.active()) criterion.restore(name, config);
    this.setStay(this.getStay());
  }

  private getStay(): DayRange {
    return { start: this.criteria.checkin.value()!, end: this.criteria.checkout.value()! };
  }

  /** Replaces a first day that has passed, and moves the last day if the stay would be shorter than one night. */
  private setStay({ start, end }: DayRange): void {
    const checkin = todayOrLater(start);
    this.criteria.checkin.value.set(checkin);
    this.criteria.checkout.value.set(end > checkin ? end : dayAfter(checkin));
  }
}
