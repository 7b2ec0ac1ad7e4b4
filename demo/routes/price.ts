import { addDays, daysFromNow } from '../data/values';
import { Database, Row, Values } from '../orm/types';

interface Travellers {
  adults: number;
  children: number;
  babies: number;
}

/** A booking of any kind of offer. */
export interface Booking {
  product: Row;
  start: string;
  /** Unset for offers with a fixed duration. */
  end?: string;
  nights: number;
  travellers: Travellers;
  /** The travellers in each room of a lodging or package. */
  rooms: Travellers[];
  /** The ids of the chosen rooms of a rental house. */
  houseRooms: number[];
}

const readDay = (text: unknown): string => String(text).split('/').reverse().join('-');
const count = (value: unknown): number => Number(value) || 0;

/** Reads the parameters of a price or cart request, which name the travellers differently. */
export function readBooking(db: Database, values: Values): Booking | undefined {
  const [product] = db.model('product.product').read([Number(values['product_id'])], ['name', 'website_price']);
  if (!product) return undefined;
  const [template] = db
    .model('product.template')
    .searchRead([['product_variant_ids', '=', product.id]], ['min_pax', 'max_pax', 'service_type']);
  const travellersOf = (room: number | ''): Travellers => ({
    adults: count(values[`adults${room}`] ?? values['adult_count']),
    children: count(values[`children${room}`] ?? values['child_count']),
    babies: count(values[`babies${room}`] ?? values['baby_count']),
  });
  const hasRooms = ['lodging', 'package'].includes(String(template['service_type']));
  const start = readDay(values['req_date']);
  const end = values['end_date'] ? readDay(values['end_date']) : undefined;
  return {
    product: { ...template, ...product },
    start,
    end,
    nights: end ? Math.round((Date.parse(end) - Date.parse(start)) / 86_400_000) : 0,
    travellers: travellersOf(''),
    rooms: hasRooms ? Array.from({ length: count(values['hab']) }, (_, index) => travellersOf(index + 1)) : [],
    houseRooms: (values['rooms'] || []) as number[],
  };
}

/** The first adult pays the full price, further travellers a part of it, babies nothing. */
const share = ({ adults, children }: Travellers): number => Math.max(1, 1 + (adults - 1) * 0.8 + children * 0.4);

const isHighSeason = (day: string): boolean => ['07', '08', '12'].includes(day.slice(5, 7));

export function priceOf(db: Database, { product, start, nights, travellers, rooms, houseRooms }: Booking): number {
  const parts = db.model('rent.house.room').read(houseRooms, ['price']);
  const unit = parts.reduce((sum, { price }) => sum + Number(price), 0) || Number(product['website_price']);
  const shares = (rooms.length ? rooms : [travellers]).reduce((sum, group) => sum + share(group), 0);
  const days = Array.from({ length: Math.max(1, nights) }, (_, index) => addDays(start, index));
  const price = days.reduce((sum, day) => sum + unit * shares * (isHighSeason(day) ? 1.2 : 1), 0);
  return Math.round(price * 100) / 100;
}

/** Returns the reason why the booking is impossible, or false. */
export function refusalOf({ product, start, travellers }: Booking): string | false {
  const { adults, children, babies } = travellers;
  const persons = adults + children + babies;
  const [least, most] = [Number(product['min_pax']), Number(product['max_pax'])];
  if (start < daysFromNow(-1)) return 'Esta fecha ya ha pasado.';
  if (persons && persons < least) return `Mínimo: ${least} personas.`;
  if (most && persons > most) return `Máximo: ${most} personas.`;
  return false;
}
