import { computed, signal } from '@angular/core';
import { ProductRecord } from '../catalogue/services/catalogue-records';
import { LatestLoad, overtaken } from '../core/async/latest-load';
import { UserText } from '../core/dialogs/user-text';
import { dayjs, placeTimeNow, today } from '../core/language/dates';
import { Many2onePair } from '../core/server/records';
import { PersonCounts, PersonsPage } from '../shared/fields/persons-popover';
import { BookingKind, OfferSelection, Persons, priceBody } from './booking-kinds';
import { OfferPrice, RunningOffer } from './offer-contact-service';

const newPersons = (): PersonCounts => ({ adults: signal(1), children: signal(0), babies: signal(0) });
const readPersons = ({ adults, children, babies }: PersonCounts): Persons => {
  return { adults: adults(), children: children(), babies: babies() };
};
export const countPersons = (room: PersonCounts): number => room.adults() + room.children() + room.babies();

export const newRooms = (count: number) => Array.from({ length: count }, newPersons);
/** Some views read variants and rooms as records, others only their ids. */
const idsOf = (list: readonly ({ id: number } | number)[] | false = []): number[] =>
  (list || []).map((entry) => (typeof entry === 'number' ? entry : entry.id));
const idOf = (pair?: Many2onePair | false): number | undefined => (pair ? pair[0] : undefined);

type Choice = Omit<OfferSelection, 'amount'>;

/** The state of the booking form: the customer's selection and its price. */
export class Booking implements PersonsPage {
  readonly adults = signal(1);
  readonly children = signal(0);
  readonly babies = signal(0);
  readonly habs = signal<readonly PersonCounts[]>(newRooms(1));
  readonly totalPersons = computed(() => this.habs().reduce((sum, room) => sum + countPersons(room), 0));

  /** Whether every room, or the booking as a whole, has at least one person. */
  readonly hasPersons = computed(() => {
    const { rows } = this.kind;
    const groups = rows.includes('rooms') ? this.habs() : rows.includes('persons') ? [this] : [];
    return groups.every((persons) => countPersons(persons) > 0);
  });

  /** The earliest date or time that can be selected. */
  readonly date_today: string;
  readonly req_date = signal('');
  readonly end_date = signal('');
  /** The end that was last chosen. `end_date` differs from it while the start isn't earlier. */
  private chosenEnd = '';
  /** Number of nights, or of days with a rental car. */
  readonly night = computed(() => dayjs.utc(dayOf(this.end_date())).diff(dayjs.utc(dayOf(this.req_date())), 'day'));

  readonly product_id = signal<number | null>(null);
  readonly selectHab = signal<readonly number[]>([]);

  /** A new object after each change. */
  private readonly choice = computed((): Choice => ({
    ...readPersons(this),
    habs: this.habs().map(readPersons),
    selectHab: this.selectHab(),
    product_id: this.product_id(),
    req_date: this.req_date(),
    end_date: this.end_date(),
    travel_origin_id: idOf(this.data?.travel_origin_id),
    travel_destination_id: idOf(this.data?.travel_destination_id),
  }));
  /** The last known price, and the choice that it belongs to. */
  private readonly price = signal<{ of?: Choice; amount?: number | null }>({});
  /** The price of the selection, at first the offer's starting price. Undefined while it loads, null if that failed. */
  readonly amount = computed(() => (this.price().of === this.choice() ? this.price().amount : undefined));

  readonly errorMsg = signal<string | false>('');
  readonly isRefused = computed(() => (this.errorMsg() || '').length > 1);

  readonly saleOrder = signal<RunningOffer | null>(null);
  readonly showEdits = signal(true);
  readonly renegotiate = signal(false);

  private readonly prices = new LatestLoad();
  /** The newest request for a price; it never rejects. */
  private pricing?: Promise<void>;

  constructor(
    readonly kind: BookingKind,
    readonly data: ProductRecord | undefined,
    private readonly askPrice: (body: object) => Promise<OfferPrice>,
  ) {
    this.date_today = kind.rows.includes('times') ? getNextQuarter().format() : today();
    this.setDates(this.date_today);

    const variants = idsOf(data?.product_variant_ids);
    const chosen = data?.hab_selected ?? variants[0];
    this.product_id.set(variants.includes(chosen) ? chosen : null);
    this.selectHab.set(idsOf(data?.rent_room_ids).slice(0, 1));
    // The starting price of the offer, until the server has calculated the exact one.
    this.setPrice(data?.website_price || undefined);
  }

  /**
   * Without `end`, the last chosen one applies. An end that isn't on a later day than the start becomes the next day, at
   * the hour of the start.
   */
  setDates(start: string, end?: string): void {
    const wanted = end ?? this.chosenEnd;
    const nextDay = dayjs.utc(start).add(1, 'day');
    const isDay = start === dayOf(start);
    this.req_date.set(start);
    this.end_date.set(dayOf(wanted) > dayOf(start) ? wanted : nextDay.format(isDay ? 'YYYY-MM-DD' : undefined));
    // A return that the form has corrected still moves with the pickup.
    if (end) this.chosenEnd = isDay || this.end_date() === end ? this.end_date() : '';
  }

  selection(): OfferSelection {
    return { ...this.choice(), amount: this.amount() ?? null };
  }

  updatePrice(): void {
    this.pricing = this.loadPrice().catch(() => undefined);
  }

  /** Waits for the running price request. Repeats the request if there is no price, and rejects if that fails too. */
  async needPrice(): Promise<void> {
    await this.pricing;
    if (typeof this.amount() !== 'number') await this.loadPrice();
  }

  /** Shows the agency's offer instead of the form. */
  showOffer(offer: RunningOffer): void {
    this.saleOrder.set(offer);
    this.showEdits.set(false);
  }

  /** Shows the form again. The price of the agency's offer applies until the selection changes. */
  startRenegotiation(): void {
    this.prices.drop();
    this.setPrice(this.saleOrder()!.product_subtotal);
    this.showEdits.set(true);
    this.renegotiate.set(true);
  }

  private setPrice(amount: number | null | undefined, of = this.choice()): void {
    this.price.set({ of, amount });
  }

  private async loadPrice(): Promise<void> {
    const choice = this.choice();
    if (!choice.product_id) return this.setPrice(null);
    const body = priceBody(this.kind, { ...choice, amount: this.price().amount ?? null });
    if (this.amount() === null) this.setPrice(undefined);
    try {
      const answer = await this.prices.run(async () => {
        const { price, msg } = await this.askPrice(body);
        if (typeof price !== 'number') throw new UserText(msg || '');
        return { price, msg };
      });
      if (answer === overtaken) return;
      this.setPrice(answer.price, choice);
      this.errorMsg.set(answer.msg);
    } catch (error) {
      this.setPrice(null, choice);
      // An earlier notice may belong to another selection, and would keep the user from reserving.
      this.errorMsg.set(error instanceof UserText && error.message);
      throw error;
    }
  }
}

/** The user can only pick quarters of an hour. With another start, a car for a day would cost two. */
function getNextQuarter(): dayjs.Dayjs {
  const now = placeTimeNow().startOf('minute');
  return now.add((60 - now.minute()) % 15, 'minute');
}

const dayOf = (date: string): string => date.slice(0, 'YYYY-MM-DD'.length);
