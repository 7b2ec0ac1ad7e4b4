import { computed, Directive, effect, inject, input, signal, untracked } from '@angular/core';
import { Many2onePair } from '../../core/server/records';
import { EntryList } from '../../shared/entry-list';
import { OrderLineFact } from '../../shared/order-line-card';
import { CrmDataService } from './crm-data-service';
import { LineChanges, OrderLine } from './line-changes';

/** The lines of an order, in its view and in its form: each kind tells what its lines say, `OrderLineCards` draws them. */
@Directive()
export abstract class OrderLineList<Line extends OrderLine> {
  protected readonly crm = inject(CrmDataService);

  /** The order; each reading of it brings a new list of ids. */
  readonly data = input.required<{ order_line?: unknown }>();
  /** What the form has done to the lines. Without it they can only be looked at. */
  readonly order_lines = input<LineChanges<Line>>();
  readonly canEdit = computed(() => !!this.order_lines());

  /** A translation key: what stands above the lines of a form. */
  abstract readonly title: string;
  protected abstract readonly taxField: 'tax_id' | 'taxes_id';

  private readonly ids = computed(() => (this.data().order_line || none) as number[]);
  readonly stored = new EntryList(() => this.read(this.ids()));
  readonly products = computed(() => {
    const stored = this.stored.entries() ?? [];
    return this.order_lines()?.applyTo(stored) ?? stored;
  });
  /** They arrive later than the lines. */
  private readonly taxNames = signal<ReadonlyMap<number, string>>(new Map());

  constructor() {
    effect(() => {
      this.ids();
      untracked(() => this.stored.retry());
    });
  }

  protected abstract getProducts(ids: number[]): Promise<Line[]>;
  abstract factsOf(line: Line): OrderLineFact[];
  /** Opens a line to be changed, or a new one. */
  abstract onClick_Form(line?: Line): unknown;

  onClickDelete({ id }: Line): void {
    this.order_lines()!.delete(id);
  }

  /** "--" would say that there is none, while the name of a tax is still on its way. */
  protected getTaxes(line: Line): string {
    const taxes = [line[this.taxField] || []].flat() as (number | Many2onePair)[];
    return taxes.map((tax) => (Array.isArray(tax) ? tax[1] : this.taxNames().get(tax)) || '…').join(', ');
  }

  private async read(ids: number[]): Promise<Line[]> {
    const lines = await this.getProducts(ids);
    const taxes = new Set(lines.flatMap((line) => line[this.taxField] as number[]));
    this.crm.getTaxNames([...taxes]).then(
      (names) => this.taxNames.update((known) => new Map([...known, ...names])),
      () => {},
    );
    return lines;
  }
}

const none: number[] = [];
