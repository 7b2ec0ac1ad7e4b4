import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  OnDestroy,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LoadingService } from '../../core/dialogs/loading-service';
import { OdooService } from '../../core/server/odoo-service';
import { Many2onePair, X2manyCommand } from '../../core/server/records';
import { unlessRefused } from '../../core/server/server-error';
import { EditField } from '../../form/edit-field';
import { FieldHolder, FormField, isTooHigh, NumberField } from '../../form/form-field';
import { fillWith, toIds, Values } from '../../form/form-values';
import { SelectList } from '../../form/select-list';
import { LinePricing, OnchangeAnswer } from '../common/orders/line-pricing';
import { ProductList } from '../common/orders/product-list';
import { PurchaseLine } from './purchase-line';

/** The server's values for a product that was chosen for a line. */
interface ProductValues {
  product_id?: false;
  name?: string;
  price_unit?: number;
  taxes_id?: X2manyCommand[];
  product_uom?: Many2onePair;
}

const counts = ['product_qty', 'price_unit', 'discount'] as const;

const toNumber = (value: unknown): number => Number(value) || 0;

const priceOf = ({ product_qty, price_unit }: Values): number => toNumber(product_qty) * toNumber(price_unit);

/**
 * The discount of a stored line isn't loaded. Until the user enters a new one, it is derived from the stored subtotal.
 */
function subtotalOf(line: PurchaseLine, opened: PurchaseLine): number {
  const before = priceOf(opened);
  const isKnown = line['discount'] !== undefined || !before;
  return priceOf(line) * (isKnown ? 1 - toNumber(line['discount']) / 100 : toNumber(opened.price_subtotal) / before);
}

/** The form of a new or changed purchase line. It is shown in place of the list of lines. */
@Component({
  selector: 'app-purchase-line-form',
  imports: [EditField, IonButton, IonProgressBar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let title = (line().add ? 'CRM_SALE_ORDENLINE_ADD' : 'CRM_SALE_ORDENLINE_EDIT') | translate;
    <h2>{{ title }}</h2>
    @if (pricing.isAsking()) {
      <ion-progress-bar type="indeterminate" />
    }
    @for (field of fields(); track field.name) {
      <app-edit-field [form]="this" [field]="field" />
    }
    <footer role="group" [attr.aria-label]="title">
      <ion-button fill="clear" (click)="closed.emit(undefined)">{{ 'COMUN_BTN_CANCEL' | translate }}</ion-button>
      <ion-button [disabled]="!canSave()" (click)="save()">{{ 'COMUN_BTN_SAVE' | translate }}</ion-button>
    </footer>
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      scroll-margin: 8px;
    }

    h2 {
      margin: 0;
      padding: 4px 16px;
      font-size: 1.0625rem;
      font-weight: 650;
    }

    ion-progress-bar {
      position: absolute;
    }

    footer {
      display: flex;
      justify-content: space-between;
      padding: 16px 16px 24px;
    }
  `,
})
export class PurchaseLineForm implements FieldHolder, OnInit, OnDestroy {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly line = input.required<PurchaseLine>();
  /** The order as it is in the form, perhaps not saved yet. */
  readonly order = input.required<Values>();
  readonly taxIds = input.required<SelectList>();
  /** Emits the changed line, or undefined when the user cancels. */
  readonly closed = output<PurchaseLine | undefined>();

  private readonly productIds = new ProductList([['purchase_ok', '=', true]]);
  readonly loaded = this.line;
  readonly frm_error = signal<FormField | undefined>(undefined, { equal: () => false });
  private isTouched = false;
  /** The warning in the last response. */
  private warning: OnchangeAnswer['warning'];
  private error: unknown;
  /** The last product that has filled in the form, with its description. */
  private described: Values = {};

  protected readonly pricing = new LinePricing(
    (field, line) => (field === 'product_id' ? this.getProduct(line) : this.getPrice(line)),
    // Only shown if the line can't be saved, as the user can fill it in by hand.
    (error) => (this.error = error),
    () => this.showWarning(),
  );
  readonly data = this.pricing.line;

  protected readonly fields = computed((): FormField[] => [
    {
      name: 'product_id',
      label: 'CRM_SALE_ORDENLINE_NAME',
      list: this.productIds,
      textField: 'display_name',
      confirm: true,
      required: true,
    },
    { name: 'name', label: 'CRM_SALE_ORDENLINE_DESC', required: true },
    this.count('product_qty', 'CRM_SALE_ORDENLINE_QTY'),
    this.count('price_unit', 'CRM_SALE_ORDENLINE_PRICEUNIT', { money: true }),
    this.count('discount', 'CRM_SALE_ORDENLINE_DIS', { unit: '%', max: 100 }),
    { name: 'taxes_id', label: 'CRM_SALE_ORDENLINE_TAX', list: this.taxIds(), confirm: true, multiple: true },
  ]);
  protected readonly canSave = computed(() => !this.fields().some((field) => this.isWrong(field)));

  ngOnInit(): void {
    const line = this.line();
    this.described = { product: toIds(line['product_id']), name: line['name'] };
    // As a bare id, the product is only shown if the list finds it among those that can still be bought.
    this.pricing.open({ ...line, product_id: toIds(line['product_id']) });
    void this.productIds.open(line['product_id']);
    // The tapped card may have been further down than this form.
    requestAnimationFrame(() => this.host.scrollIntoView({ behavior: 'smooth' }));
  }

  ngOnDestroy(): void {
    this.pricing.close();
  }

  set(name: string, value: unknown): void {
    this.isTouched = true;
    if (name === 'taxes_id') return this.pricing.choose(name, value as unknown[]);
    const isProduct = name === 'product_id';
    // A price that was typed for the replaced product must not count as typed for the new one.
    if (isProduct) this.parseNumber('price_unit');
    this.pricing.set(name, value, (line) => {
      const hasProposedPrice = isProduct || (name !== 'price_unit' && line['hasProposedPrice']);
      return { ...line, [name]: value, hasProposedPrice };
    });
    if (!isProduct) return;
    this.pricing.update(name);
    // With a product, the server proposes the price of its smallest quantity.
    const { product_qty } = this.data();
    if (toNumber(product_qty) === 1) return;
    this.pricing.set('product_qty', product_qty);
    this.pricing.update('product_qty');
  }

  hasChanges(): boolean {
    return this.isTouched;
  }

  hasHint(field: FormField): boolean {
    return !!this.frm_error() && this.isMissing(field);
  }

  /** Waits for the product's name and price. Then closes the form, or marks missing and too high values. */
  readonly save = oneAtATime(async () => {
    do {
      this.getTypedCounts().forEach((name) => this.parseNumber(name));
      // The second call repeats a request that has failed during the first one.
      await this.loading.during(async () => (await this.pricing.settle()) || this.pricing.settle());
      if (this.destroyRef.destroyed) return;
      // The user can close the loading overlay and type on.
    } while (this.getTypedCounts().length);
    if (this.hasOldDescription()) return this.loading.showError(this.error);
    this.frm_error.set(this.fields().find((field) => this.isWrong(field)));
    if (this.frm_error()) return;
    const opened = this.line();
    const data = this.data();
    const line: PurchaseLine = {
      ...opened,
      ...data,
      product_id: this.productIds.shown(data['product_id']),
      taxes_id: this.taxIds().shown(data['taxes_id']),
    };
    // The server only calculates the subtotal when the order is saved.
    const hasNewPrice = opened.add || counts.some((name) => line[name] !== opened[name]);
    this.closed.emit(hasNewPrice ? { ...line, price_subtotal: subtotalOf(line, opened) } : line);
  });

  private count(name: string, label: string, more: Partial<NumberField> = {}): FormField {
    return { name, label, type: 'number', ...more, done: () => this.parseNumber(name) };
  }

  /** The numbers that are still text because the user hasn't left their fields. */
  private getTypedCounts(): string[] {
    return counts.filter((name) => typeof this.data()[name] === 'string');
  }

  /** Converts typed text into a number. Only refunds can be below 0. */
  private parseNumber(name: string): void {
    const lowest = toNumber(this.line()[name]) < 0 ? -Infinity : 0;
    const value = this.data()[name];
    if (typeof value === 'string') this.set(name, Math.max(lowest, toNumber(value)));
    if (name === 'product_qty') this.pricing.update(name);
  }

  private isWrong(field: FormField): boolean {
    return this.isMissing(field) || isTooHigh(field, this);
  }

  private isMissing({ name, list, required }: FormField): boolean {
    const value = this.data()[name];
    return !!required && !(list ? list.shown(value) : String(value || '').trim());
  }

  /**
   * Whether the line still has the description and the price of a replaced product, because the server could not be asked
   * about the new one. If the user has typed one of them, the line counts as filled in by hand.
   */
  private hasOldDescription(): boolean {
    const { product_id, name, hasProposedPrice } = this.data();
    const { product, name: proposed } = this.described;
    const isOld = !!product && product !== toIds(product_id) && proposed === name && !!hasProposedPrice;
    return isOld && this.pricing.failed().length > 0;
  }

  private async getProduct(line: Values): Promise<Values> {
    const order = this.getOrder();
    order['fiscal_position_id'] ||= await this.getFiscalPosition(order['partner_id']);
    const asked = ['name', 'price_unit', 'taxes_id', 'product_uom', 'price_subtotal', 'price_total'];
    const value = await this.ask('product_id', line, fillWith(false, asked), order);
    if (!value) return {};
    if (value.product_id === false) return { product_id: false, hasProposedPrice: false };
    const { name = '', price_unit = 0, taxes_id = [], product_uom } = value;
    this.described = { product: toIds(line['product_id']), name };
    const taxes = taxes_id.map(([, tax]) => tax).filter((tax) => Number(tax) > 0);
    return { name, price_unit, taxes_id: taxes, ...(product_uom && { product_uom }) };
  }

  /** The vendor may have a lower price for a larger quantity. Resolves with nothing if the line keeps its price. */
  private async getPrice(line: Values): Promise<Values> {
    const { hasProposedPrice, product_qty, product_uom, taxes_id } = line;
    if (!hasProposedPrice) return {};
    const values = {
      product_qty: toNumber(product_qty),
      product_uom: toIds(product_uom) || false,
      taxes_id: [[6, false, toIds(taxes_id || [])]],
      price_unit: false,
    };
    const value = await unlessRefused(this.ask('product_qty', line, values, this.getOrder()));
    return value?.price_unit ? { price_unit: value.price_unit } : {};
  }

  /** The values of the order on which price and taxes depend. */
  private getOrder(): Values {
    const names = ['partner_id', 'date_order', 'currency_id', 'fiscal_position_id'];
    return Object.fromEntries(names.map((name) => [name, toIds(this.order()[name]) || false]));
  }

  /** Asks what the server proposes after a change of `field`. It only returns values that differ from the given ones. */
  private async ask(
    field: string,
    { id, product_id }: Values,
    values: Values,
    order_id: Values,
  ): Promise<ProductValues | undefined> {
    const product = toIds(product_id);
    const { value, warning } = await this.odoo.sendRequest<OnchangeAnswer<ProductValues>>('/web/dataset/call_kw', {
      model: 'purchase.order.line',
      method: 'onchange',
      args: [
        [product],
        { id, order_id, product_id: product, ...values },
        field,
        {
          product_id: '1',
          name: '',
          price_unit: '1',
          taxes_id: '1',
          product_uom: '',
          price_subtotal: '',
          price_total: '1',
          [field]: '1',
        },
        { field_parent: 'order_id' },
      ],
      kwargs: {},
    });
    this.warning = warning;
    return value;
  }

  private showWarning(): void {
    if (this.warning) void this.loading.showWarning(this.warning);
    this.warning = undefined;
  }

  /** The vendor's fiscal position, which applies to orders without one of their own. */
  private async getFiscalPosition(vendor: unknown): Promise<unknown> {
    const field = 'property_account_position_id';
    const read = this.odoo.read<Values>('res.partner', [vendor as number], [field]);
    const [partner] = vendor ? await unlessRefused(read, []) : [];
    return toIds(partner?.[field]) || false;
  }
}
