/*
 * Serves the grouped lists from which a place picker offers its choices. For most pickers
 * `placesOf` builds one group per heading, while those without headings get their groups from
 * `stops`. `originRoutes` then asks the `sellsAt` callback about each child and drops groups left
 * empty, so a request costs one call per candidate place. Flight pickers work differently: they
 * answer with the airports named in the flight data, ungrouped.
 */
import { routes as flights } from '../data/flights';
import { Database } from '../orm/types';
import { Routes } from '../server/types';

interface Group {
  id: number | '';
  text: string;
  children: { id: number | string; text: string; model: string }[];
}

/** The first entry is the search text, which the app skips. */
const term: Group = { id: '', text: '', children: [{ id: 'term', text: '', model: '' }] };

/** The models of the groups of places. All other groups are offers. */
const models: Record<string, string> = {
  Países: 'res.country',
  Zonas: 'travel.zone',
  Destinos: 'travel.destiny',
  Lugares: 'travel.place',
};

const placesOf = (db: Database, groups: string[]): Group[] =>
  groups.map((text, index) => {
    // The lookup needs the untranslated heading, so translation comes later. For 'Zonas',
    // 'Destinos', 'Paquetes' the groups get ids 1, 2, 3 and the models travel.zone, travel.destiny
    // and product.template.
    const model = models[text] ?? 'product.template';
    const names = db.model(model).nameSearch('', [], 0);
    return { id: index + 1, text: db.translate(text), children: names.map(([id, text]) => ({ id, text, model })) };
  });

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

/** The list that each picker filters, the query parameter for the chosen place, and the groups if they aren't stops. */
const pickers: Record<string, [list: string, key: string, groups?: string[]]> = {
  'tour/select2_tours': ['/app/tour', 'search_origin_tour', ['Zonas', 'Destinos', 'Excursiones']],
  'package/select2_origin_package': ['/app/package', 'search_origin_package', ['Zonas', 'Destinos', 'Paquetes']],
  'lodging/select2_places_hotels': ['/app/lodging', 'origin_lodging', ['Zonas', 'Destinos', 'Lugares', 'Alojamientos']],
  'rent_house/select2_rent_house': ['/app/rent_houses', 'origin_rent_house', ['Zonas', 'Destinos', 'Casas de renta']],
  'search/experience/origin': ['/app/activities', 'search_origin_experience', ['Países', 'Zonas', 'Destinos']],
  'transfer/select2_origin_transfer': ['/app/transfers', 'transfer_origin'],
  'transfer/select2_destination_transfer': ['/app/transfers', 'transfer_destination'],
  'search/rental_car/pickup': ['/app/rental_car', 'pickup_place'],
};

/** Offers only places at which `sellsAt` finds something. */
export function originRoutes(
  routes: Routes,
  sellsAt: (db: Database, list: string, key: string, place: string) => boolean,
): void {
  for (const [path, [list, key, groups]] of Object.entries(pickers)) {
    routes.get(`/${path}`, ({ db }) => {
      // The place reaches `sellsAt` as model and id in one string, such as 'travel.zone:3',
      // because ids repeat between models.
      const places = (groups ? placesOf(db, groups) : stops(db)).map((group) => ({
        ...group,
        children: group.children.filter(({ model, id }) => sellsAt(db, list, key, `${model}:${id}`)),
      }));
      // `term` is added after the filters, since its empty list of children would otherwise be
      // judged like a place, and it has to stay first.
      return [term, ...places.filter(({ children }) => children.length)];
    });
  }
  for (const end of ['origin', 'destination']) {
    routes.get(`/flight/select2_${end}`, ({ db }) => {
      // Several routes may share an airport. Repeated ids do no harm in an 'in' condition.
      const served = flights.map((route) => route[`airport_${end}_id`]);
      return db.model('travel.airport').nameSearch('', [['id', 'in', served]], 0);
    });
  }
}
