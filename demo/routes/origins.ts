import { Database } from '../orm/types';
import { Routes } from '../server/types';

interface Group {
  id: number | '';
  text: string;
  children: { id: number | string; text: string; model: string }[];
}

/** The first entry is the search text, which the app skips. */
const term: Group = { id: '', text: '', children: [{ id: 'term', text: '', model: '' }] };

/** Zones and destinations, for offers that are searched by region. */
const regions = (db: Database): Group[] =>
  [
    { text: 'Destinos', model: 'travel.destiny' },
    { text: 'Zonas', model: 'travel.zone' },
  ].map(({ text, model }, index) => ({
    id: index + 1,
    text: db.translate(text),
    children: db
      .model(model)
      .nameGet(db.model(model).search())
      .map(([id, name]) => ({ id, text: name, model })),
  }));

/** Airports and centres by destination, for transports. */
const stops = (db: Database): Group[] =>
  db
    .model('travel.destiny')
    .nameGet(db.model('travel.destiny').search())
    .map(([id, text]) => ({
      id,
      text,
      children: db
        .model('out.place')
        .searchRead([['destiny_id', '=', id]], ['name'])
        .map((place) => ({ id: place.id, text: String(place['name']), model: 'out.place' })),
    }));

const pickers: Record<string, (db: Database) => Group[]> = {
  'tour/select2_tours': regions,
  'package/select2_origin_package': regions,
  'lodging/select2_places_hotels': regions,
  'rent_house/select2_rent_house': regions,
  'search/experience/origin': regions,
  'transfer/select2_origin_transfer': stops,
  'transfer/select2_destination_transfer': stops,
  'search/rental_car/pickup': stops,
};

export function originRoutes(routes: Routes): void {
  for (const [path, groups] of Object.entries(pickers)) {
    routes.get(`/${path}`, ({ db }) => [term, ...groups(db)]);
  }
  for (const end of ['origin', 'destination']) {
    routes.get(`/flight/select2_${end}`, ({ db }) => db.model('travel.airport').nameSearch('', [], 0));
  }
}
