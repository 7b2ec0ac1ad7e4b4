import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  OnDestroy,
  OnInit,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LoadingService } from '../../core/dialogs/loading-service';
import { askBeforeLeaving, FormPage } from '../../core/navigation/ask-before-leaving';
import { OdooService } from '../../core/server/odoo-service';
import { X2manyCommand } from '../../core/server/records';
import { toServerError } from '../../core/server/server-error';
import { EditField } from '../../form/edit-field';
import { FieldHolder, FormField, isTooHigh } from '../../form/form-field';
import { toIds, Values } from '../../form/form-values';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { OutsideHtml } from '../../shared/texts/outside-html';
import { LinePricing, OnchangeAnswer } from '../common/orders/line-pricing';
import { SaleLineLists } from './sale-line-lists';
import { getOnchangeArguments, SALE_LINE_ONCHANGE_MERGE_FIELDS } from './sale-line-onchange';
import { RoomsChange, SaleLineRooms } from './sale-line-rooms';
import { getSaleLineRows } from './sale-line-rows';
import { getDays, isFlight, readonlyField, showField } from './sale-line-rules';
import { fillIn, SaleOrderLine } from './sale-order-line';

/** The id of the passenger that the command adds. False for other commands, and for a passenger without a name. */
const getPassenger = ([code, , values]: X2manyCommand) => code === 0 && toIds((values as Values)['pax_id']);

/** The dialog for a new or changed line of a quotation. The server prices the line after each change. */
@Component({
  selector: 'app-product-edit',
  imports: [
    DialogFooter,
    EditField,
    IonButton,
    IonButtons,
    IonContent,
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
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The current values of the order's form. */
  readonly data = input.required<Values>();
  /** A copy of the line. It replaces the original when the user saves it. */
  readonly productEdit = input.required<SaleOrderLine>();

  protected readonly pricing = new LinePricing(
    (field, line) => this.ask(field, line),
    (error) => void (this.warning ? this.loading.showWarning(this.warning) : this.loading.showError(error)),
    (field) => this.onPriced(field),
  );
  protected readonly line = this.pricing.line;
  protected readonly title = computed(() =>
    this.line()['add'] ? 'CRM_SALE_ORDENLINE_ADD' : 'CRM_SALE_ORDENLINE_EDIT',
  );
  protected readonly form: FieldHolder = {
    data: this.line,
    loaded: this.productEdit,
    set: (name, value) => this.set(name, value),
    hasHint: ({ name }) => name === 'event_ticket_id' && this.lacksTicket(),
  };

  private readonly lists = new SaleLineLists(this.line);
  private readonly rows = getSaleLineRows(this.lists);
  protected readonly shownRows = computed(() => {
    const line = this.line();
    const hasProduct = !!this.lists.product();
    return this.rows
      .filter(({ shown }) => !shown || (hasProduct && showField[shown](line)))
      .map(({ field, locked, ...row }) => {
        const disabled = !!locked && readonlyField[locked](line);
        return { ...row, field: field && { ...field, disabled, done: () => this.onDone(field) } };
      });
  });

  /** The line has no name until the server has priced it. After a failed request, saving repeats the request. */
  protected readonly canSave = computed(
    () =>
      !!this.lists.product() &&
      !this.lacksTicket() &&
      (!!this.line()['name'] || this.pricing.failed().length > 0) &&
      !this.rows.some(({ field }) => field && isTooHigh(field, this.form)),
  );

  /** Whether the user has replaced the event, but not its ticket yet. Price and day are still those of the old ticket. */
  private readonly lacksTicket = signal(false);
  /** Whether the user has chosen another product, even if the first one was chosen again since. */
  private hasNewProduct = false;
  /** The end of the last product that the user has replaced and whose end the form has shown, such as a hotel. */
  private replacedEnd: unknown;
  /** The warning in the last response. */
  private warning: OnchangeAnswer['warning'];

  /** Whether the dialog has unsaved input. */
  protected isTouched = false;

  constructor() {
    askBeforeLeaving(this);
  }

  hasChanges(): boolean {
    return this.isTouched;
  }

  ngOnInit(): void {
    const line = fillIn(this.productEdit());
    const line_partners = (line['line_ids'] as X2manyCommand[])
      .map((command) => toIds((Object(command[2]) as Values)['pax_id']))
      .filter((id) => Number(id) > 0);
    // For a stored line, the server may have a new price or rooms that the app hasn't read.
    const isComplete = !!line['add'] && !!line['name'];
    // As a bare id, the product is only shown if the list finds it among those that are still sold.
    this.pricing.open({ ...line, product_id: toIds(line['product_id']), line_partners }, isComplete);
    this.lists.open({ ...line, line_partners });
  }

  ngOnDestroy(): void {
    this.pricing.close();
  }

  private set(name: string, value: unknown): void {
    this.isTouched = true;
    if (name === 'tax_id') return this.pricing.choose(name, value as unknown[]);
    const isProduct = name === 'product_id';
    this.hasNewProduct ||= isProduct && !this.isOpenedProduct(value);
    const isDay = name === 'req_date' || name === 'end_date';
    const isEvent = name === 'event_id';
    if (isEvent && this.line()['event_ticket_id']) this.lacksTicket.set(true);
    if (isProduct || name === 'event_ticket_id') this.lacksTicket.set(false);
    this.pricing.set(name, value, (line) => ({
      ...line,
      // The tickets of several events may be one product, and the server leaves the event of a replaced product in the line.
      ...(isProduct && { event_id: false }),
      ...((isProduct || isEvent) && { event_ticket_id: false }),
      ...(isDay ? getDays(name, value as string, line) : { [name]: value }),
      // A ticket has no type. Whether the next product has one is unknown until the server has priced it.
      ...(isProduct && !line['service_type'] && { service_type: undefined }),
    }));
  }

  protected onChangeRooms(change: RoomsChange): void {
    const field = 'reservation_accommodation_ids';
    this.isTouched = true;
    this.pricing.edit(field, change);
    this.pricing.update(field);
  }

  protected readonly onClick_EditProduct_Save = oneAtATime(async () => {
    // A number is still text if its field didn't report a change, as when the same number is typed again.
    for (const { field } of this.shownRows()) {
      if (field?.type === 'number' && typeof this.line()[field.name] === 'string') field.done();
    }
    // A change during the wait would be saved without its price.
    const isPriced = await this.loading.during(() => this.pricing.settle(), { backdropDismiss: false });
    const line = this.line();
    if (!isPriced || !line['name']) return;
    const productEdit: Values = {
      ...line,
      ...(!showField.end_date(line) && { end_date: this.getHiddenEnd(line), chosenEnd: undefined }),
      product_id: this.lists.product(),
      service_regime_fee: this.getRegimeFee(line),
      service_type: line['service_type'] ?? false,
      tax_id: this.lists.taxIds.shown(line['tax_id']),
    };
    delete productEdit['available_travel_place_ids'];
    this.isTouched = false;
    this.close({ productEdit });
  });

  private isOpenedProduct(product: unknown): boolean {
    return toIds(product) === toIds(this.productEdit()['product_id']);
  }

  /**
   * Without the end of a hotel that an excursion has replaced, also if the user has chosen it while the excursion was
   * loading. The excursion of the opened line has an end of its own.
   */
  private getHiddenEnd({ product_id, req_date, end_date, chosenEnd }: Values): unknown {
    if (!end_date || (end_date !== this.replacedEnd && end_date !== chosenEnd)) return end_date;
    const opened = this.productEdit();
    const isSameDay = String(req_date).slice(0, 10) === String(opened['req_date']).slice(0, 10);
    return isSameDay && this.isOpenedProduct(product_id) && opened['end_date'];
  }

  /** The supplement for meals, or none if the form hides it. The opened line may have a hidden one of its own. */
  private getRegimeFee(line: Values): unknown {
    if (showField.service_regime_fee(line)) return line['service_regime_fee'];
    return this.isOpenedProduct(line['product_id']) && this.productEdit()['service_regime_fee'];
  }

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

  /** Runs when the user has finished with a field. Most fields change the price. */
  private onDone({ name, type }: FormField): void {
    const value = this.line()[name];
    if (type === 'number' && typeof value === 'string') this.pricing.set(name, Math.max(0, Number(value) || 0));
    if (name === 'out_place_id' || name === 'event_id') this.lists.readTickets();
    else if (name === 'line_partners') this.saveLineIDS();
    else if (name !== 'price_subtotal') this.pricing.update(name);
  }

  private async ask(field: string, line: Values): Promise<Values> {
    const { service_regime_fee } = line;
    const isNew = field === 'product_id';
    if (isNew && showField.end_date(line)) this.replacedEnd = line['end_date'] || this.replacedEnd;
    const values = await this.propose(field, isNew ? line : { ...line, service_regime_fee: this.getRegimeFee(line) });
    const priced = { ...line, ...values };
    if (showField.service_regime_fee(priced)) return values;
    // Only the response says whether the new product has a supplement. The price of a stay includes the one that was sent.
    const fee = this.getRegimeFee(priced);
    const isWrong = isNew && service_regime_fee && service_regime_fee !== fee && showField.rooms_counters(priced);
    const right = isWrong ? await this.propose(field, { ...line, service_regime_fee: fee }) : values;
    // The supplement stays in the line, in case the replaced hotel comes back.
    return { ...right, service_regime_fee };
  }

  private async propose(field: string, line: Values): Promise<Values> {
    const service_regime_fee = this.lists.service_regime_fee_ids.shown(line['service_regime_fee']);
    const product_id = this.lists.productIds.shown(line['product_id']);
    // The server leaves out the product's note on ages if the line already has the same.
    const held = { ...line, service_regime_fee, product_id, age_range: false };
    this.warning = undefined;
    const answer = await this.odoo.sendRequest<OnchangeAnswer | false>('/web/dataset/call_kw', {
      model: 'sale.order.line',
      method: 'onchange',
      args: getOnchangeArguments(held, this.data(), field, this.odoo.getContext().lang),
      kwargs: {},
    });
    const { value, warning } = answer || {};
    this.warning = warning;
    if (!value) return {};
    // The business has blocked the product, and the line still has the name and the price of the previous one. A stored
    // line may keep a product that was blocked since.
    if (warning && value['product_id'] === false && this.hasNewProduct) {
      throw toServerError({ data: { exception_type: 'warning', message: `${warning.title} ${warning.message}` } });
    }
    // The server leaves out the type of a ticket, which has none. Other responses say nothing about a refused product.
    const type = field === 'product_id' && !!product_id && { service_type: line['service_type'] ?? false };
    if (!Object.keys(value).length) return { ...type };
    const changes: Values = Object.fromEntries(
      Object.entries(value).filter(([name, value]) => value !== null && SALE_LINE_ONCHANGE_MERGE_FIELDS.includes(name)),
    );
    // The server may propose passengers without names for their number. The chosen ones stay.
    const isUnnamed = (command: X2manyCommand) => command[0] === 0 && !getPassenger(command);
    const isChosen = ((line['line_ids'] || []) as X2manyCommand[]).some(getPassenger);
    if (isChosen && ((changes['line_ids'] || []) as X2manyCommand[]).some(isUnnamed)) delete changes['line_ids'];
    const { nights, price_increase }: Values = { ...line, ...changes };
    return {
      ...type,
      ...changes,
      ...('tax_id' in changes && { tax_id: toIds(changes['tax_id'] || []) }),
      nights: Math.max(1, Number(nights) || 0),
      price_increase: Math.max(0, Number(price_increase) || 0),
      // Only the response for a new product may contain a note on ages. Any later response removes the note.
      age_range: field === 'product_id' && (changes['age_range'] || false),
    };
  }

  private onPriced(field: string): void {
    if (this.warning) void this.loading.showWarning(this.warning);
    if (field !== 'product_id') return;
    const { line_ids, event_ok } = this.line();
    if ((line_ids as X2manyCommand[]).some(getPassenger)) this.countPassengers();
    if (!event_ok) return;
    this.lists.readEvents();
    this.lists.readTickets();
  }

  private saveLineIDS(): void {
    const { line_partners, line_ids } = this.line();
    const chosen = toIds(line_partners || []) as number[];
    const before = line_ids as X2manyCommand[];
    // A flight may be for four passengers whose names are unknown. A look at the list must not change its price.
    if (String(chosen) === String(before.map(getPassenger).filter(Boolean))) return;
    const commands = chosen.length
      ? chosen.map((pax_id) => [0, false, { pax_id }])
      : before.filter((command) => !getPassenger(command));
    this.pricing.set('line_ids', commands);
    this.countPassengers();
  }

  /** The price of a flight depends on the number of passengers, for which its form has no field. */
  private countPassengers(): void {
    const line = this.line();
    // The list of a stored line may lack passengers.
    if (!line['add'] || !isFlight(line)) return;
    const { length } = (line['line_ids'] as X2manyCommand[]).filter(getPassenger);
    const before = Number(line['passengers_qty']);
    // If nobody is chosen, the price is for one.
    const passengers_qty = length || Math.min(before, 1);
    if (passengers_qty === before) return;
    this.pricing.set('passengers_qty', passengers_qty);
    this.pricing.update('passengers_qty');
  }
}
