import { formatNumber } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  Signal,
  signal,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { EntryList } from '../../shared/entry-list';
import { InfoBoxComponent } from '../../shared/info-box-component';
import { ListEnd } from '../../shared/list-end';
import { LoadErrorBox } from '../../shared/load-error-box';
import { OrderLineCard, OrderLineFact } from '../../shared/order-line-card';
import { CrmDataService } from '../common/crm-data-service';

interface SaleOrderLine {
  id: number;
  name: string;
  reservation_id: Many2onePair | false;
  price_unit: number;
  price_increase: number;
  discount: number;
  price_subtotal: number;
  tax_id: number[];
  /** The names of the taxes, which arrive later. */
  taxes: Signal<string>;
}

const percent = (value: number) => `${formatNumber(value || 0, 'en-US', '1.2-2')}%`;

/** What a quotation or a sale consists of. */
@Component({
  selector: 'crm-product-list',
  imports: [InfoBoxComponent, ListEnd, LoadErrorBox, OrderLineCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (products.failed()) {
      <app-load-error-box (reload)="products.retry()" />
    } @else {
      @for (line of products.entries(); track line.id) {
        <app-order-line-card [name]="line.name" [facts]="factsOf(line)" />
      } @empty {
        @if (products.entries()) {
          <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
        } @else {
          <app-list-end [busy]="true" />
        }
      }
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 8px 0 16px;
    }
  `,
})
export class SaleOrderLineList {
  private readonly crm = inject(CrmDataService);

  readonly data = input.required<{ order_line: number[] }>();

  /** Each reading of the order brings a new list. */
  private readonly ids = computed(() => this.data().order_line);
  protected readonly products = new EntryList(() => this.getProducts());

  constructor() {
    effect(() => {
      this.ids();
      untracked(() => this.products.retry());
    });
  }

  protected factsOf(line: SaleOrderLine): OrderLineFact[] {
    return [
      { label: 'CRM_RESERVATION', value: line.reservation_id && line.reservation_id[1] },
      { label: 'CRM_SALE_ORDENLINE_PRICEUNIT', value: showMoney(line.price_unit) },
      { label: 'CRM_SALE_ORDENLINE_PRICE_INCREASE', value: percent(line.price_increase) },
      { label: 'CRM_SALE_ORDENLINE_TAX', value: line.taxes() },
      { label: 'CRM_SALE_ORDENLINE_DIS', value: percent(line.discount) },
      { label: 'CRM_SALE_ORDENLINE_SUBTOTAL', value: showMoney(line.price_subtotal) },
    ].filter((fact): fact is OrderLineFact => !!fact.value);
  }

  private async getProducts(): Promise<SaleOrderLine[]> {
    const lines = await this.crm.getProductData<SaleOrderLine>(this.ids());
    return lines.map((line) => {
      const taxes = signal('');
      this.crm.getTaxNames(line.tax_id).then(
        (names) => taxes.set(names.map(([, name]) => name || '--').join(', ')),
        () => {},
      );
      return { ...line, taxes };
    });
  }
}
