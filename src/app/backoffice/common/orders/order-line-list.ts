import { computed, Directive, inject, input, signal } from '@angular/core';
import { MovingControls } from '../../../core/navigation/ignore-double-taps';
import { Many2onePair } from '../../../core/server/records';
import { OrderLineFact } from '../../../shared/records/order-line-card';
import { CrmDataService } from '../server/crm-data-service';
import { RelatedList } from '../view/related-list';
import { LineChanges, OrderLine } from './line-changes';

/** The lines of an order, in its view or its form. Subclasses describe the lines; `OrderLineCards` is the template. */
@Directive()
export abstract class OrderLineList<Line extends OrderLine> {
  protected readonly crm = inject(CrmDataService);

  /** The order. Its ids are a new array each time it is read, so that the lines reload too. */
  readonly data = input.required<{ order_line?: unknown; partner_id?: unknown }>();
  /** The unsaved changes of the form. Without them, the lines are read-only. */
  readonly order_lines = input<LineChanges<Line>>();
  readonly canEdit = computed(() => !!this.order_lines());

  /** The title above the lines, as a translation key. */
  abstract readonly title: string;
  protected abstract readonly taxField: 'tax_id' | 'taxes_id';

  private readonly ids = computed(() => (this.data().order_line || none) as number[]);
  readonly stored = new RelatedList(this.ids, (ids) => this.read(ids));
  readonly products = computed(() => {
    const stored = this.stored.entries() ?? [];
    return this.order_lines()?.applyTo(stored) ?? stored;
  });
  /** Names by id. They load after the lines. */
  private readonly taxNames = signal<ReadonlyMap<number, string>>(new Map());

  protected readonly bins = new MovingControls();

  protected abstract getProducts(ids: number[]): Promise<Line[]>;
  abstract factsOf(line: Line): OrderLineFact[];
  /** Opens the form for a line, or for a new line. */
  abstract onClick_Form(line?: Line): unknown;

  onClickDelete({ id }: Line): void {
    if (this.bins.haveJustMoved()) return;
    this.bins.move();
    this.order_lines()!.delete(id);
  }

  /** The names of the taxes, with "…" for names that are still loading. */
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
