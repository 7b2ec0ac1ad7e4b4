/*
 * Answers the requests that browse the catalogue: filtered lists, single records, the offers tied
 * to a record and a search across several kinds at once. The lists table drives the list routes: a
 * request joins the caller's search domain, the fixed domain of the list and the leaves made from
 * filled-in form fields, and readPage turns the result into one page. sellsAt uses the same table
 * for the origin routes, so a changed criterion affects both. The flight, origin and vote routes
 * are registered from here too.
 */
import { brandAgencies } from '../data/agencies';
import { ownOffers } from '../data/models';
import { Database, Domain, FieldList } from '../orm/types';
import { RouteCall, Routes } from '../server/types';
import { flightRoutes } from './flights';
import { countPersons, ListQuery, readPage } from './lists';
import { originRoutes } from './origins';
import { marksOf, voteRoutes } from './votes';

/** Turns a filter value from the app into a domain. */
type Criterion = (value: unknown) => Domain;

/**
 * The domain holds for every request to the list, while the sorting is only a default that the
 * request can replace.
 */
interface ListKind {
  model: string;
  domain?: Domain;
  sorting?: string;
  /** Criteria by the name of their form field. */
  criteria?: Record<string, Criterion>;
}

const is =
  (field: string): Criterion =>
  (value) => [[field, '=', value]];

/**
 * A rooms_number of 2 on the house list gives [['room_count', '>=', 2]], so larger houses stay in
 * the list.
 */
const atLeast =
  (field: string): Criterion =>
  (value) => [[field, '>=', value]];

/** The value is the name of a flag that must be set, such as "txn_style_family". */
const marked: Criterion = (value) => [[value, '=', true]];

/** The value is a place such as "travel.zone:1". `own` is a transport's field for its start or end point. */
const at =
  (own = ''): Criterion =>
  (value) => {
    // For "travel.zone:1" this gives the model "travel.zone" and the text "1", and the result is
    // [['zone_id', 'in', [1]]]. The id must become a number to match the ids of records.
    const [model, id] = String(value).split(':');
    // The model in the value decides which field is compared. A country is reached through the
    // destination, and own matters only for an "out.place", so criteria for other offers can leave
    // it blank.
    const fields: Record<string, string> = {
      'product.template': 'id',
      'res.country': 'destiny_id.country_id',
      'travel.destiny': 'destiny_id',
      'travel.zone': 'zone_id',
      'travel.place': 'place_ids',
      'out.place': own,
    };
    return [[fields[model], 'in', [Number(id)]]];
  };

/** Cars are picked up and returned at the airport or in the centre, as the customer likes. */
const atOffice: Criterion = (value) => ['|', ...at('pickup_place_id')(value), ...at('deliver_place_id')(value)];

const offers = (serviceType: string, criteria?: Record<string, Criterion>): ListKind => ({
  model: 'product.template',
  domain: [['service_type', '=', serviceType]],
  criteria,
});

const transports = (productTypes: string[], criteria?: Record<string, Criterion>): ListKind => ({
  model: 'product.template',
  domain: [['product_type', 'in', productTypes]],
  criteria,
});

/**
 * The keys of the criteria must equal the names of the form fields, because the list route looks
 * up the sent values by them.
 */
const lists: Record<string, ListKind> = {
  '/app/destinies': { model: 'travel.destiny' },
  '/app/fav/destinies': { model: 'travel.destiny', sorting: 'likes DESC' },
  '/app/place': { model: 'travel.place' },
  '/app/agencies': { model: 'travel.agency' },
  '/app/assistance': offers('assistance'),
  '/app/lodging': offers('lodging', {
    origin_lodging: at(),
    service_regime: is('txn_service_regime'),
    service_category: is('txn_service_category'),
    txn_room_type: is('product_variant_ids.txn_room_type'),
  }),
  '/app/package': offers('package', {
    search_origin_package: at(),
    motivation_package: marked,
    travel_style_package: marked,
  }),
  '/app/tour': offers('tour', { search_origin_tour: at(), motivation_tour: marked, travel_style_tour: marked }),
  '/app/activities': offers('activity', {
    search_origin_experience: at(),
    motivation_experience: marked,
    travel_style_experience: marked,
  }),
  '/app/rent_houses': offers('rent_house', {
    origin_rent_house: at(),
    rent_house_people: atLeast('max_pax'),
    rooms_number: atLeast('room_count'),
    rooms_services: is('rent_room_ids.room_service_ids'),
  }),
  '/app/transport': transports(['transport_regular']),
  '/app/transfers': transports(['transport_shared_transfer', 'transport_exclusive_transfer'], {
    // Any value other than "private" means a shared transfer. The leaf is added to the fixed
    // domain, which allows both types, and so narrows it to one.
    transfer_type: (type) => [
      ['product_type', '=', type === 'private' ? 'transport_exclusive_transfer' : 'transport_shared_transfer'],
    ],
    transfer_travelers: atLeast('max_pax'),
    transfer_origin: at('pickup_place_id'),
    transfer_destination: at('deliver_place_id'),
  }),
  '/app/regular_transportation': transports(['transport_regular'], {
    regular_travelers: atLeast('max_pax'),
    // The lines stop at all stations of their destination.
    regular_origin: at('destiny_id.out_place_ids'),
    regular_destination: at('destiny_id.out_place_ids'),
  }),
  '/app/rental_car': transports(['transport_rental'], {
    pickup_place: atOffice,
    deliver_place: atOffice,
    // The value is ignored, since the criterion is asked only when the field is filled in.
    with_conditioned_air: () => [['conditioned_air', '=', true]],
    // The choice "---" adds no leaf, so cars with any gearbox stay in the list.
    gearbox: (gearbox) => (gearbox === '---' ? [] : [['gearbox', '=', gearbox]]),
  }),
};

/** Each record route with its model and the record's key in the reply. */
const records: [path: string, model: string, part: string][] = [
  ['/app/product/:id', 'product.template', 'item'],
  ['/app/destiny/:id', 'travel.destiny', 'item'],
  ['/app/place/:id', 'travel.place', 'item'],
  ['/app/agency/:id', 'travel.agency', 'agency'],
];

/** The field that links an offer to a record of each model. */
const owners: Record<string, string> = {
  'travel.destiny': 'destiny_id',
  'travel.place': 'place_ids',
  'travel.agency': 'agency_id',
};

/**
 * What remains after taking out the model, the record and the tab is the page query. The tab
 * "place" lists places linked to the record, and other tabs list offers through ownOffers.
 */
function relatedOffers(call: RouteCall) {
  const { model, object, tab, ...query } = call.params as ListQuery & { model: string; object: number; tab: string };
  return tab === 'place'
    ? readPage(call, 'travel.place', [[owners[model], 'in', [object]]], query)
    : readPage(call, 'product.template', ownOffers(owners[model], object, tab), query);
}

function searchBox({ db, params }: RouteCall) {
  const { search, agency_id } = params as { search: string; agency_id?: string };
  // The agencies arrive as JSON text, so "[8]" becomes [['agency_id', 'in', [8]]]. They limit the
  // offers only, not the destinations and places.
  const sellers: Domain = agency_id ? [['agency_id', 'in', JSON.parse(agency_id)]] : [];
  const offersOf = (serviceType: string): Domain => [['service_type', '=', serviceType], ...sellers];
  const groups: [name: string, url: string, model: string, domain: Domain][] = [
    ['Destinos', '/destinies', 'travel.destiny', []],
    ['Lugares', '/place', 'travel.place', []],
    ['Paquetes', '/package', 'product.template', offersOf('package')],
    ['Excursiones', '/tour', 'product.template', offersOf('tour')],
    ['Alojamientos', '/lodging', 'product.template', offersOf('lodging')],
    ['Casas de renta', '/rent_house', 'product.template', offersOf('rent_house')],
    ['Asistencias', '/assistance', 'product.template', offersOf('assistance')],
    ['Experiencias', '/experiences', 'product.template', offersOf('activity')],
  ];
  // The groups are searched one by one, with at most 10 hits each, and their order here is the
  // order in the reply.
  return groups.flatMap(([name, url, model, domain]) => {
    const items = db
      .model(model)
      .searchRead([['name', 'ilike', search.trim()], ...domain], ['display_name', 'website_url'], { limit: 10 });
    // A group without hits is left out, which also ensures that items[0] exists for the picture of
    // the group.
    return items.length
      ? [{ name: db.translate(name), url, image_path: `/web/image/${model}/${items[0].id}/image`, items }]
      : [];
  });
}

/** Whether the brand sells something at a place, by which the list is filtered with `key`. */
function sellsAt(db: Database, path: string, key: string, place: string): boolean {
  // The path and the key must exist in the lists table, or this throws. For '/app/tour',
  // 'search_origin_tour' and "travel.zone:1" it counts tours of the brand's agencies with zone_id
  // in [1].
  const { model, domain = [], criteria = {} } = lists[path];
  return db.model(model).count([['agency_id', 'in', brandAgencies], ...domain, ...criteria[key](place)]) > 0;
}

export function catalogueRoutes(routes: Routes): void {
  for (const [path, { model, domain = [], sorting, criteria = {} }] of Object.entries(lists)) {
    routes.form(path, (call) => {
      const { search = [], ...query } = call.params as ListQuery;
      // A field that is absent, blank or 0 adds no leaf. The leaves of different fields are joined
      // by "and", as domains do without an operator.
      const wanted = Object.entries(criteria).flatMap(([key, leaves]) => (query[key] ? leaves(query[key]) : []));
      const persons = countPersons(query);
      // Two adults and one child need a max_pax of at least 3. Without travellers the leaf is left
      // out, so models without that field can share this code.
      if (persons) wanted.push(['max_pax', '>=', persons]);
      // The query is spread last, so a sorting sent by the app replaces the list's own.
      return readPage(call, model, [...search, ...domain, ...wanted], { sorting, ...query });
    });
  }
  for (const [path, model, part] of records) {
    routes.form(path, ({ db, session, params, path: { id } }) => {
      const { fields } = params as { fields: Record<string, FieldList> };
      // An unknown id gives an empty list and a total of 0 instead of an error. The field list is
      // looked up under the same key as the record in the reply.
      const found = marksOf(db.model(model).read([Number(id)], fields[part]), session);
      return { [part]: found, pager: { total: found.length, page_count: 1 }, search_count: found.length };
    });
  }
  routes.rpc('/tabs/products', relatedOffers, { guests: true });
  routes.rpc('/website_search/search_box', searchBox, { guests: true });
  flightRoutes(routes);
  originRoutes(routes, sellsAt);
  voteRoutes(routes);
}
