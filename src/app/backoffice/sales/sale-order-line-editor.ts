import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  OnDestroy,
  OnInit,
} from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../../core/dialogs/loading-service';
import { openDialog } from '../../core/dialogs/open-dialog';
import { DateUtils } from '../../core/lists/date-utils';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { askBeforeLeaving, FormPage } from '../../core/navigation/ask-before-leaving';
import { fields } from '../../core/server/field-list';
import { OdooService } from '../../core/server/odoo-service';
import { Domain, Many2onePair, X2manyCommand } from '../../core/server/records';
import { EditField } from '../../form/edit-field';
import { FieldHolder, FormField, ListField } from '../../form/form-field';
import { fillWith, toIds, Values } from '../../form/form-values';
import { PagedList } from '../../form/paged-list';
import { searchNames } from '../../form/search-names';
import { SelectList } from '../../form/select-list';
import { WholeList } from '../../form/whole-list';
import { OutsideHtml } from '../../shared/outside-html';
import { LinePricing } from '../common/line-pricing';
import { TaxList } from '../common/tax-list';
import { getOnchangeArguments, SALE_LINE_ONCHANGE_MERGE_FIELDS } from './sale-line-onchange';
import { SaleLineRooms } from './sale-line-rooms';
import { readonlyField, showField } from './sale-line-rules';
import type { SaleOrderLine } from './sale-order-line-list';

/** What stands in one row of the editor. */
interface Row {
  key: string;
  shown: keyof typeof showField;
  locked?: keyof typeof readonlyField;
  field?: FormField;
  /** A translation key. */
  heading?: string;
}

interface OnchangeAnswer {
  value?: Values;
  warning?: { title?: string; message?: string };
}

const named = ['id', 'name', 'display_name'];

const products: Domain = [
  ['is_resource', '=', false],
  ['sale_ok', '=', true],
  '|',
  ['service_type', '!=', false],
  '&',
  ['service_type', '=', false],
  ['event_ok', '=', true],
];
const passengers: Domain = [
  ['company_type', '=', 'person'],
  ['pax', '=', true],
];

const regimes = {
  service_regime_cp: 'CRM_SERVICE_REGIME_STATUS_CP',
  service_regime_ap: 'CRM_SERVICE_REGIME_STATUS_AP',
  service_regime_map: 'CRM_SERVICE_REGIME_STATUS_MAP',
};

/** What the server needs to know of a new line, where nothing was entered. */
const untouched: Values = {
  ...fillWith(
    [],
    fields(`
      rent_room_price_ids registration_ids line_ids booking_price_ids domain_out_place_ids procurement_ids purchase_ids
      reservation_accommodation_ids reservation_ids tax_id
    `),
  ),
  ...fillWith(
    0,
    fields(`
      adult_count baby_count capacities_to_reserve child_count discount double_count passengers_qty price_increase
      price_unit price_subtotal single_count total_count triple_count
    `),
  ),
  ...fillWith(
    false,
    fields(`
      airport_destination_id airport_origin_id booking_id deliver_place_id out_place_id pickup_place_id
      reservation_capacity_id reservation_id travel_destination_id travel_origin_id event_ticket_id event_id end_hour
      end_minute req_hour req_minute service_regime_fee txn_service_regime use_reservation_capacities
    `),
  ),
};

const fillIn = (line: Values): Values => {
  const missing = Object.entries(untouched).filter(([name]) => (line[name] ?? undefined) === undefined);
  return { ...line, ...Object.fromEntries(missing) };
};

/** The passengers that were chosen here, as the line takes them. */
const isPassenger = ([code, id, values]: X2manyCommand) =>
  code === 0 && id === false && Object.keys(values as Values).join() === 'pax_id';

/** Adds a line to a quotation or changes one. The server prices it after each change. */
@Component({
  selector: 'app-product-edit',
  imports: [
    EditField,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonProgressBar,
    IonTitle,
    IonToolbar,
    OutsideHtml,
    SaleLineRooms,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './sale-order-line-editor.html',
  styleUrl: './sale-order-line-editor.css',
})
export class SaleOrderLineEditor implements FormPage, OnInit, OnDestroy {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The order as its form holds it. */
  readonly data = input.required<Values>();
  /** A copy: the list takes it over when it is handed back. */
  readonly productEdit = input.required<SaleOrderLine>();

  protected readonly line = linkedSignal((): Values => fillIn(this.productEdit()));
  protected readonly title = computed(() =>
    this.line()['add'] ? 'CRM_SALE_ORDENLINE_ADD' : 'CRM_SALE_ORDENLINE_EDIT',
  );
  protected readonly form: FieldHolder = { data: this.line, set: (name, value) => this.set(name, value) };

  protected readonly pricing = new LinePricing(
    (field) => this.ask(field),
    (values, field) => this.apply(values, field),
    (error) => void this.loading.showError(error),
  );

  private readonly productIds = new PagedList('product.product', products, named);
  private readonly event_ids = new PagedList('event.event', () => this.getEventDomain(), named, true);
  private readonly event_ticket_ids = new PagedList('event.event.ticket', () => this.getTicketDomain(), named, true);
  private readonly outplace_ids = new PagedList('out.place', [], named, true);
  private readonly partner_ids = new PagedList('res.partner', passengers, named);
  private readonly taxIds = new TaxList(() => this.getTaxes());
  private readonly service_regime_fee_ids = new WholeList(async () =>
    Object.entries(regimes).map(([key, label]) => [key, this.translate.instant(label)] as const),
  );
  /** Shows a place that nobody chooses here. */
  private readonly noPlaces = new WholeList(async () => []);

  private readonly product = computed(() => this.productIds.shown(this.line()['product_id']));
  /** Without a name the server has not told yet what the line is about; what has failed is asked for again. */
  protected readonly canSave = computed(
    () => !!this.product() && (!!this.line()['name'] || this.pricing.failed().length > 0),
  );

  /** Those of a chosen product stand between the first and the last ones. */
  private readonly productRow = this.pick('product_id', 'CRM_SALE_ORDENLINE_NAME', this.productIds, {
    textField: 'display_name',
    searchDelay: 3000,
    done: () => this.onChangeProduct('product_id'),
  });
  private readonly productRows: readonly Row[] = [
    this.count('price_unit', 'CRM_SALE_ORDENLINE_PRICEUNIT', 'always', 'always'),
    this.count('price_increase', 'CRM_SALE_ORDENLINE_PRICE_INCREASE', 'always'),
    this.pick('service_regime_fee', 'CRM_RESERVATION_REGIME_FEE', this.service_regime_fee_ids, {
      shown: 'service_regime_fee',
      done: () => this.onChangeProduct('service_regime_fee'),
    }),
    this.day('req_date', 'CRM_ACCOUNTING_RPT_ORDER_BY_DATE', 'req_date'),
    this.day('end_date', 'CRM_ACCOUNTING_RPT_END_DATE', undefined, 'req_date'),
    this.count('nights', 'CRM_SALE_ORDENLINE_NIGHTS', 'nights', 'always'),
    this.place('travel_origin_id', 'CRM_COMUN_ORIGEN'),
    this.place('travel_destination_id', 'CRM_COMUN_DESTINATION'),
    this.count('passengers_qty', 'CRM_SALE_EMPLOYEE_NUMBER_PASSENGERS', 'passengers_qty'),
    this.pick('out_place_id', 'CRM_SALE_ORDENLINE_OUT_PLACE', this.outplace_ids, {
      shown: 'out_place_id',
      done: () => this.onChangeEvent(),
    }),
    this.pick('event_id', 'CRM_RESERVATION_EVENT', this.event_ids, {
      shown: 'event_id',
      done: () => this.onChangeEvent(),
    }),
    this.pick('event_ticket_id', 'CRM_EVENT_REGISTRATION_TICKET', this.event_ticket_ids, {
      shown: 'event_id',
      done: () => this.onChangeProduct('event_ticket_id'),
    }),
    { key: 'age_range', shown: 'age_range' },
    { key: 'composition', shown: 'composition', heading: 'CRM_RESERVATION_COMPOSITION' },
    this.count('adult_count', 'CRM_RESERVATION_ADULTS', 'person_counters'),
    this.count('child_count', 'CRM_RESERVATION_CHILDREN', 'person_counters', 'children'),
    this.count('baby_count', 'CRM_RESERVATION_BABIES', 'person_counters', 'children'),
    this.count('single_count', 'CRM_SALE_ORDENLINE_NUMBER_SINGLE_ROOMS', 'rooms_counters', 'rooms_count'),
    this.count('double_count', 'CRM_SALE_ORDENLINE_NUMBER_DOUBLE_ROOMS', 'rooms_counters', 'rooms_count'),
    this.count('triple_count', 'CRM_SALE_ORDENLINE_NUMBER_TRIPLE_ROOMS', 'rooms_counters', 'rooms_count'),
    this.count('total_count', 'CRM_SALE_ORDENLINE_NUMBER_TOTAL_ROOMS', 'rooms_counters', 'always'),
    { key: 'reservation_accommodation_ids', shown: 'rooms_counters' },
    { key: 'house_rooms', shown: 'renthouse_rooms_counters' },
    { key: 'passengers', shown: 'passengers_list', heading: 'CRM_SALE_ORDENLINE_PASSENGER_LIST' },
    this.pick('line_partners', 'CRM_SALE_ORDENLINE_PASSENGER_LIST', this.partner_ids, {
      shown: 'passengers_list',
      multiple: true,
      canClear: true,
      done: () => this.saveLineIDS(),
    }),
  ];
  private readonly lastRows: readonly Row[] = [
    this.pick('tax_id', 'CRM_SALE_ORDENLINE_TAX', this.taxIds, {
      multiple: true,
      done: () => this.onChangeProduct('tax_id'),
    }),
    this.count('discount', 'CRM_SALE_ORDENLINE_DIS', 'always'),
    this.count('price_subtotal', 'CRM_SALE_ORDENLINE_SUBTOTAL', 'always'),
  ];

  protected readonly shownRows = computed(() => {
    const line = this.line();
    const rows = [this.productRow, ...(this.product() ? this.productRows : []), ...this.lastRows];
    return rows
      .filter(({ shown }) => showField[shown](line))
      .map(({ field, locked, ...row }) => ({
        ...row,
        field: field && { ...field, disabled: !!locked && readonlyField[locked](line) },
      }));
  });

  /** Whether something was entered that is neither saved nor given up. */
  private isTouched = false;

  constructor() {
    askBeforeLeaving(this);
  }

  hasChanges(): boolean {
    return this.isTouched;
  }

  ngOnInit(): void {
    const { line_ids, ...line } = this.line();
    const passengers = (line_ids as X2manyCommand[])
      .map((command) => (Object(command[2]) as Values)['pax_id'])
      .filter((id) => Number(id) > 0);
    // The list looks for the product itself, which may be none to sell any more.
    this.line.update((held) => ({ ...held, product_id: toIds(held['product_id']), line_partners: passengers }));
    void this.productIds.open(line['product_id']);
    void this.event_ids.open(line['event_id']);
    void this.event_ticket_ids.open(line['event_ticket_id']);
    void this.partner_ids.open(passengers);
    for (const list of [this.taxIds, this.service_regime_fee_ids, this.noPlaces]) list.retry();
    // It is read once somebody looks for one.
    this.outplace_ids.entries.set([]);
  }

  ngOnDestroy(): void {
    this.pricing.close();
  }

  private set(name: string, value: unknown): void {
    this.isTouched = true;
    this.pricing.touch(name);
    // A picked day is noon on the phone, so that it is the same day everywhere.
    const isDay = name === 'req_date' || name === 'end_date';
    this.line.update((line) => ({ ...line, [name]: isDay ? `${value}T12:00:00` : value }));
  }

  protected onChangeRooms({ value, field }: { value: readonly X2manyCommand[]; field: string }): void {
    this.set('reservation_accommodation_ids', value);
    this.onChangeProduct(field);
  }

  protected readonly onClick_EditProduct_Save = oneAtATime(async () => {
    const isPriced = await this.loading.during(() => this.pricing.settle());
    const line = this.line();
    if (!isPriced || !line['name']) return;
    const productEdit: Values = {
      ...line,
      product_id: this.product(),
      service_type: line['service_type'] ?? false,
      tax_id: this.taxIds.shown(line['tax_id']),
    };
    delete productEdit['available_travel_place_ids'];
    this.isTouched = false;
    this.close({ productEdit });
  });

  protected onClick_EditProduct_Cancel(): void {
    this.isTouched = false;
    this.close(false);
  }

  protected onClick_Back(): void {
    this.close(true);
  }

  private close(answer: unknown): void {
    void this.host.closest('ion-modal')?.dismiss(answer);
  }

  private onChangeProduct(field: string): void {
    void this.pricing.update(field);
  }

  private async ask(field: string): Promise<Values> {
    const line = this.line();
    const service_regime_fee = this.service_regime_fee_ids.shown(line['service_regime_fee']);
    const held = { ...line, service_regime_fee, product_id: this.product() };
    const answer = await this.odoo.sendRequest<OnchangeAnswer | false>('/web/dataset/call_kw', {
      model: 'sale.order.line',
      method: 'onchange',
      args: getOnchangeArguments(held, this.data(), field, this.odoo.getContext().lang),
      kwargs: {},
    });
    const { value, warning } = answer || {};
    if (warning?.title && warning.message) this.warn(warning.title, warning.message);
    if (!Object.keys(value ?? {}).length) return {};
    const news = Object.entries(value!).filter(
      ([name, value]) => value !== null && SALE_LINE_ONCHANGE_MERGE_FIELDS.includes(name),
    );
    // The note on ages belongs to the choice of a product, not to what follows.
    return { ...Object.fromEntries(news), age_range: field === 'product_id' && (value!['age_range'] || false) };
  }

  private apply(values: Values, field: string): void {
    if (!Object.keys(values).length) return;
    const taxes = 'tax_id' in values && { tax_id: toIds(values['tax_id'] || []) };
    this.line.update((held) => {
      const line: Values = { ...held, ...values, ...taxes };
      const nights = Math.max(1, Number(line['nights']) || 0);
      return { ...line, nights, price_increase: Math.max(0, Number(line['price_increase']) || 0) };
    });
    if (field === 'product_id' && this.line()['event_ok']) {
      void this.event_ids.getSelectList({ text: '', next: false }, this.line()['event_id']);
      this.onChangeEvent();
    }
  }

  private warn(header: string, message: string): void {
    // It may come when the editor has gone.
    if (!this.host.isConnected) return;
    void openDialog(() => this.alerts.create({ header, message, buttons: ['OK'] }));
  }

  private getEventDomain(): Domain {
    const product = this.line()['event_ok'] && toIds(this.product());
    return [
      ['state', '=', 'confirm'],
      ...(product ? [['event_ticket_ids.product_id', '=', product] as Domain[number]] : []),
      ['date_end', '>=', DateUtils.getThisDay()],
    ];
  }

  private getTicketDomain(): Domain {
    const product = toIds(this.product());
    return [
      ['event_id', '=', toIds(this.line()['event_id']) || false],
      ...(product ? [['product_id', '=', product] as Domain[number]] : []),
      '|',
      ['seats_availability', '=', 'unlimited'],
      ['seats_available', '>', 0],
    ];
  }

  /** Another event has other tickets. */
  private onChangeEvent(): void {
    void this.event_ticket_ids.getSelectList({ text: '', next: false }, this.line()['event_ticket_id']);
  }

  private saveLineIDS(): void {
    const { line_partners, line_ids } = this.line();
    const chosen = toIds(line_partners || []) as number[];
    const commands = chosen.length
      ? chosen.map((pax_id) => [0, false, { pax_id }])
      : (line_ids as X2manyCommand[]).filter((command) => !isPassenger(command));
    this.pricing.touch('line_ids');
    this.line.update((line) => ({ ...line, line_ids: commands }));
  }

  private getTaxes(): Promise<Many2onePair[]> {
    const args = [
      ['type_tax_use', '=', 'sale'],
      ['company_id', '=', environment.newSale.company_id],
    ];
    return searchNames(this.odoo, 'account.tax', args);
  }

  /** A number that is never below 0; its change is priced, unless it only shows what others come to. */
  private count(name: string, label: string, shown: Row['shown'], locked?: Row['locked']): Row {
    const done = () => {
      this.line.update((line) => ({ ...line, [name]: Math.max(0, Number(line[name]) || 0) }));
      if (name !== 'price_subtotal') this.onChangeProduct(name);
    };
    return { key: name, shown, locked, field: { name, label, type: 'number', done } };
  }

  private day(name: 'req_date' | 'end_date', label: string, locked?: Row['locked'], from?: string): Row {
    const field: FormField = { name, label, type: 'date', from, done: () => this.onChangeProduct(name) };
    return { key: name, shown: name, locked, field };
  }

  private place(name: string, label: string): Row {
    return { key: name, shown: 'travel_origin_id', locked: 'always', field: { name, label, list: this.noPlaces } };
  }

  private pick(
    name: string,
    label: string,
    list: SelectList,
    { shown = 'always', ...more }: { shown?: Row['shown'] } & Partial<ListField> = {},
  ): Row {
    return { key: name, shown, field: { name, label, list, confirm: true, ...more } };
  }
}
