/*
 * Shows the lines of an invoice as cards in two steps. `read` hands the lines to the `RelatedList`
 * as soon as they arrive, and a second request then replaces them with lines that carry the names
 * of their taxes. `factsOf` copes with both forms, so the cards are usable in between.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { OrderLineCard, OrderLineFact } from '../../shared/records/order-line-card';
import { CrmDataService, InvoiceLine } from '../common/server/crm-data-service';
import { ListState } from '../common/view/list-state';
import { RelatedList } from '../common/view/related-list';

/** The lines of an invoice. They load separately, so that the invoice doesn't wait for them. */
@Component({
  selector: 'crm-invoice-product-list',
  imports: [ListState, OrderLineCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'CRM_SALE_INVOICE_LINES' | translate }}</h2>
    @for (line of lines.entries(); track line.id) {
      <app-order-line-card [name]="line.name" [facts]="factsOf(line)" />
    }
    <app-list-state [list]="lines" />
  `,
  styles: `
    :host {
      display: block;
      padding: 8px 0 16px;
    }

    h2 {
      margin: 0;
      padding: 0 16px 8px;
      font-size: 1.0625rem;
      font-weight: 650;
    }
  `,
})
export class InvoiceProductListComponent {
  private readonly crm = inject(CrmDataService);

  /** The invoice. Each new object reloads the lines. */
  readonly data = input.required<{ invoice_line_ids: number[] }>();

  protected readonly lines = new RelatedList(this.data, () => this.read());

  /** Leaves out empty values. */
  protected factsOf(line: InvoiceLine): OrderLineFact[] {
    const { quantity, uom_id, account_id, price_unit, discount, price_subtotal } = line;
    // "…" stands for names that are still loading.
    const taxes = line.ids
      ? line.ids.invoice_line_tax_ids.map(({ display_name }) => display_name || '--')
      : line.invoice_line_tax_ids.map(() => '…');
    // `&&` keeps a 0 or `false` as the value, and the filter at the end drops it: a line with
    // discount 0 has no discount fact. A quantity of 3 with the unit kg becomes one text with a
    // space that doesn't break; without a unit, the number stands alone.
    return [
      {
        label: 'CRM_SALE_ORDENLINE_QTY',
        value: quantity && [quantity, uom_id && uom_id[1]].filter(Boolean).join('\u00a0'),
      },
      { label: 'CRM_SALE_ORDENLINE_ACCOUNT', value: account_id && account_id[1] },
      { label: 'CRM_SALE_ORDENLINE_PRICEUNIT', value: price_unit && showMoney(price_unit) },
      { label: 'CRM_SALE_ORDENLINE_TAX', value: taxes.join(',\u00a0') },
      { label: 'CRM_SALE_ORDENLINE_DIS', value: discount && String(discount) },
      { label: 'CRM_SALE_ORDENLINE_SUBTOTAL', value: price_subtotal && showMoney(price_subtotal) },
    ].filter((fact): fact is OrderLineFact => !!fact.value);
  }

  /** Resolves with the lines before the names of their taxes are loaded. */
  private async read(): Promise<InvoiceLine[]> {
    const invoice = await this.crm.getInvoiceIds(this.data());
    // Not awaited, or the lines would wait for the tax names. The names are only entered while the
    // list still holds this very array, so a late answer can't overwrite the lines of another
    // invoice.
    void this.crm.getInvoiceTaxesIds(invoice).then(({ order_line }) => {
      if (this.lines.entries() === invoice.order_line) this.lines.entries.set(order_line);
    });
    // This must be the array itself and not a copy, because the check above compares by identity.
    return invoice.order_line;
  }
}
