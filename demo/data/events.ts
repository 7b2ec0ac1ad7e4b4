/*
 * Builds the demo's events, their tickets and the products behind them from one table of rows. The
 * position of a row links the three: it gives the event's id, the product's id and the ids of both
 * tickets. Reordering rows therefore changes the ids of all of them.
 */
import { ModelDefinition, Row } from '../orm/types';
import { one } from './models';
import { daysFromNow, variantOf } from './values';

/**
 * The first row gives a general ticket at 75 without a seat limit, and a preferred one at 75 * 2 =
 * 150, limited to 60 seats.
 */
const rows: [name: string, destiny: number, inDays: number, price: number, seats: number][] = [
  ['Festival de trova en el puerto', 11, 40, 75, 60],
  ['Encuentro de guías de montaña', 12, 65, 140, 25],
  ['Feria de turismo de la costa', 6, 90, 35, 400],
];

/** Entrances to events. They are sold like offers, but the catalogue does not show them. */
export const entrances = rows.map(([name, destiny_id, , website_price], index): Row => {
  // Ids run from 801 to 803 here. Tickets derive their product_id from them through variantOf.
  return {
    id: 801 + index,
    name: `Entrada: ${name}`,
    service_type: false,
    event_ok: true,
    is_event: true,
    destiny_id,
    agency_id: 8,
    website_price,
  };
});

/** Each event has a general and a more expensive ticket. */
const tickets = entrances.flatMap(({ id, website_price }, index) =>
  ['General', 'Preferente'].map((name, kind) => ({
    id: index * 2 + kind + 1,
    name,
    event_id: index + 1,
    product_id: variantOf(id),
    price: Number(website_price) * (1 + kind),
    seats_availability: kind ? 'limited' : 'unlimited',
    seats_available: kind ? rows[index][4] : 0,
  })),
);

/**
 * An event ends two days after it begins, so 40 days ahead means an end on day 42.
 */
export const eventModels: ModelDefinition[] = [
  {
    name: 'event.event',
    translated: ['name'],
    fields: {
      date_begin: { type: 'datetime' },
      date_end: { type: 'datetime' },
      event_ticket_ids: { type: 'one2many', model: 'event.event.ticket', inverse: 'event_id' },
    },
    records: rows.map(([name, , days], index) => ({
      id: index + 1,
      name,
      state: 'confirm',
      date_begin: `${daysFromNow(days)} 15:00:00`,
      date_end: `${daysFromNow(days + 2)} 23:00:00`,
    })),
  },
  {
    name: 'event.event.ticket',
    translated: ['name'],
    fields: {
      event_id: one('event.event'),
      product_id: one('product.product'),
      price: { type: 'number' },
      seats_available: { type: 'number' },
    },
    records: tickets,
  },
];
