/*
 * Supplies the choices for the fields of a sale line, mostly from the server and narrowed by fixed
 * domains. The lists of events and tickets are narrowed by functions instead, which read the
 * current line through a shared signal. `open` starts the lists for a line; `readEvents` and
 * `readTickets` load the dependent ones again.
 */
import { computed, inject, Signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { DateUtils } from '../../core/language/date-utils';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { toIds, Values } from '../../form/form-values';
import { PagedList } from '../../form/paged-list';
import { PartnerList } from '../../form/partner-list';
import { searchNames } from '../../form/search-names';
import { WholeList } from '../../form/whole-list';
import { ProductList } from '../common/orders/product-list';
import { TaxList } from '../common/orders/tax-list';

const named = ['id', 'name', 'display_name'];

/**
 * Odoo writes operators before their operands. A product must be no resource, be for sale, and
 * either have a service type or, lacking one, be an event product. One with neither a service type
 * nor `event_ok` is left out.
 */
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
const taxes: Domain = [
  ['type_tax_use', '=', 'sale'],
  ['company_id', '=', environment.newSale.company_id],
];

const regimes = {
  service_regime_cp: 'CRM_SERVICE_REGIME_STATUS_CP',
  service_regime_ap: 'CRM_SERVICE_REGIME_STATUS_AP',
  service_regime_map: 'CRM_SERVICE_REGIME_STATUS_MAP',
};

/** The selection lists in the form of a line. The events depend on the product, the tickets on product and event. */
export class SaleLineLists {
  private readonly odoo = inject(OdooService);
  private readonly translate = inject(TranslateService);

  readonly productIds = new ProductList(products);
  readonly event_ids = new PagedList('event.event', () => this.getEventDomain(), named);
  readonly event_ticket_ids = new PagedList('event.event.ticket', () => this.getTicketDomain(), named);
  readonly outplace_ids = new PagedList('out.place', [], named);
  readonly partner_ids = new PartnerList(passengers);
  readonly taxIds = new TaxList(() => searchNames(this.odoo, 'account.tax', taxes));
  readonly service_regime_fee_ids = new WholeList(async () =>
    Object.entries(regimes).map(([key, label]) => [key, this.translate.instant(label)] as const),
  );
  /** For the places of a route, which are read-only. */
  readonly noPlaces = new WholeList(async () => []);

  /** The chosen product. Undefined if it is no longer sold. */
  readonly product = computed(() => this.productIds.shown(this.line()['product_id']));

  /**
   * Create the object in an injection context, since its fields call `inject`. The fields use
   * `line` only inside functions, because an initializer may run before this parameter is stored.
   */
  constructor(private readonly line: Signal<Values>) {}

  /** Loads the lists for a line with these values. */
  open(values: Values): void {
    // The loads run side by side and nothing waits for them. Event and ticket domains come from
    // `line`, not from `values`, so the signal should hold the same line by then.
    void this.productIds.open(values['product_id']);
    void this.event_ids.open(values['event_id']);
    void this.event_ticket_ids.open(values['event_ticket_id']);
    void this.partner_ids.open(values['line_partners']);
    for (const list of [this.taxIds, this.service_regime_fee_ids, this.noPlaces]) list.retry();
    // Places of departure are only loaded when the user opens their list.
    this.outplace_ids.entries.set([]);
  }

  /**
   * Reads without a search text and passes the line's event along.
   */
  readEvents(): void {
    void this.event_ids.getSelectList({ text: '', next: false }, this.line()['event_id']);
  }

  readTickets(): void {
    void this.event_ticket_ids.getSelectList({ text: '', next: false }, this.line()['event_ticket_id']);
  }

  /**
   * The product narrows the events only if the line has `event_ok` and the product is known. With
   * product 12, an event needs a ticket for product 12, besides being confirmed and not over.
   */
  private getEventDomain(): Domain {
    const product = this.line()['event_ok'] && toIds(this.product());
    return [
      ['state', '=', 'confirm'],
      ...(product ? [['event_ticket_ids.product_id', '=', product] as Domain[number]] : []),
      ['date_end', '>=', DateUtils.toUtc(DateUtils.getThisDay())],
    ];
  }

  /**
   * Without an event the condition becomes `event_id = false`, which keeps the tickets of all
   * other events out. The `|` covers just the two conditions after it: seats are unlimited, or at
   * least one is left.
   */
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
}
