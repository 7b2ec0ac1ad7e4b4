/*
 * Builds the rows of the offers and the models that serve them as templates and bookable variants.
 * `offer` derives an offer's common values from its id, kind and destiny. `offerModels` puts these
 * rows beside entrances and goods in `product.template`, adds their stock values and related
 * offers, and makes the records of `product.product` from them through `variant`. A variant copies
 * a few values and looks up others in its template by `product_tmpl_id`. The list of offers has to
 * be complete when `offerModels` is called, since related offers are picked from it at that
 * moment.
 */
import { Field, ModelDefinition, Row, Values } from '../orm/types';
import { localAgencies } from './agencies';
import { withMessages } from './discussions';
import { entrances } from './events';
import { destinies, everyDestiny, places } from './geography';
import { many, named, one, setAppViewed, websiteUrl } from './models';
import { goods, stockFields, stockOf, withCode } from './stock';
import { flags, popularity, take, variantOf } from './values';

export type Offer = Row;
export type ServiceType = 'package' | 'lodging' | 'tour' | 'activity' | 'assistance' | 'transport' | 'rent_house';

/**
 * The order of the keys counts: `offer` takes a key's position plus one as `categ_id`, and `named`
 * numbers the category records in the same order. 'tour' is the third key, so a tour gets 3, the
 * id of 'Excursiones'.
 */
const categories: Record<ServiceType, string> = {
  package: 'Paquetes',
  lodging: 'Alojamientos',
  tour: 'Excursiones',
  activity: 'Experiencias',
  assistance: 'Asistencias',
  transport: 'Transportes',
  rent_house: 'Casas de renta',
};

/**
 * The ids of tags and tips are their positions here plus one. `offer` writes out the ids 1 to 8
 * and 1 to 4, so a tag or tip added at the end is not given to offers until those lists grow too.
 */
const tags = ['Mar', 'Familia', 'Ciudad', 'Caminata', 'Música', 'Cocina', 'Aventura', 'Descanso'];
const tips = [
  ['Calzado cómodo', 'Lleve calzado cerrado: hay tramos de piedra.'],
  ['Sol', 'Sombrero, agua y protector solar todo el año.'],
  ['Documentos', 'Tenga a mano su identificación y la reserva.'],
  ['Efectivo', 'Los puestos pequeños no aceptan tarjeta.'],
];

/** Features that few offers have: a package, an excursion and an experience each. */
const rareFeatures: [features: string, offers: string[]][] = [
  ['style_alone motivation_religion', ['Península a dos ritmos', 'Claustros y huertos', 'Misa de campanas']],
  ['style_couple style_honey_moon style_dating', ['Aniversario en la muralla', 'Noche de trova', 'Noche de estrellas']],
  ['style_open_groups motivation_gastronomy', ['Son y sierra', 'Ruta del marisco', 'Cocina de la costa']],
  ['style_meeting_people motivation_lgtb', ['Luna llena en la laguna', 'Islas en lancha', 'Clase de son cubano']],
  ['style_luxury', ['Velero privado', 'Varadero en coche antiguo', 'Fotografía en los cerros']],
  ['style_business motivation_meeting', ['Puerto de poetas', 'Casas de poetas', 'Reunión en la arena']],
  ['style_family motivation_health motivation_relax', ['Volcanes y termas', 'Café de la sierra', 'Yoga en la arena']],
  ['motivation_sports motivation_nature motivation_sun_beach', ['Primera ola', 'Olas del norte', 'Surf al amanecer']],
  ['motivation_education motivation_patrimony', ['Pueblos de artesanos', 'Ruinas sin gente', 'Taller de grabado']],
  ['motivation_night_live motivation_city_tourism', ['Cerros y cafés', 'Noche de trova', 'Ensayo con soneros']],
];

/**
 * The position decides on which side a service can appear: `includedServices` draws from ids 1 to
 * 6 for what is included and from 7 to 9 for what is not. A service inserted before 'Propinas'
 * would move that one into the included range.
 */
const services = [
  'Guía en español',
  'Traslados',
  'Desayuno',
  'Entradas',
  'Seguro de viaje',
  'Agua y fruta',
  'Propinas',
  'Bebidas alcohólicas',
  'Vuelos internacionales',
];
/**
 * The two id lists do not overlap, so no service is both included and excluded in one offer. Both
 * keys are spread into the offer before `own`, which can replace them.
 */
export const includedServices = (start: number): Values => ({
  tour_included: take([1, 2, 3, 4, 5, 6], start, 3),
  tour_excluded: take([7, 8, 9], start, 2),
});

/** The brand's two agencies sell most offers. Salta has its own agency, and remote destinations have local ones. */
function sellerOf(id: number, destiny: number): number {
  // Ids beyond the end of `destinies` belong to remote destinations. The remainder keeps the index
  // inside the list, so offers with consecutive ids go to different local agencies as long as
  // there is more than one.
  if (destiny > destinies.length) return localAgencies[id % localAgencies.length];
  // Agency 5 sells what belongs to destiny 10. Elsewhere ids divisible by 3 go to agency 3 and the
  // others to 8: id 9 gives 3, while 10 and 11 give 8.
  return destiny === 10 ? 5 : id % 3 ? 8 : 3;
}

/** Creates an offer with the values that all kinds have in common. */
export function offer(
  id: number,
  service_type: ServiceType,
  name: string,
  destiny: number,
  price: number,
  description: string | false,
  own: Values = {},
): Offer {
  // `destiny` is a position counted from 1, so destiny 1 reads index 0. A number without an entry
  // throws here, before a half-filled offer can arise.
  const { name: city, zone_id } = everyDestiny[destiny - 1];
  const nearby = places.filter((place) => place['destiny_id'] === destiny).map((place) => place.id);
  // The order of the spreads matters: `own` comes last and can replace any derived value, such as
  // the agency or the places. Rare features are found by the exact name, so a renamed offer loses
  // them unless the table changes too. An offer in two rows gets the features of both: 'Noche de
  // trova' has three from one row and two from another.
  return {
    id,
    name,
    service_type,
    categ_id: Object.keys(categories).indexOf(service_type) + 1,
    destiny_id: destiny,
    zone_id,
    city,
    agency_id: sellerOf(id, destiny),
    place_ids: nearby,
    website_price: price,
    description,
    tag_ids: take([1, 2, 3, 4, 5, 6, 7, 8], id, 2),
    tip_ids: take([1, 2, 3, 4], id, 2),
    ...includedServices(id),
    ...popularity(id),
    ...flags('txn', ...rareFeatures.flatMap(([features, names]) => (names.includes(name) ? features.split(' ') : []))),
    ...own,
  };
}

/** The product that a booking refers to: the offer itself, or one of its rooms. */
export const variant = (
  { id, name, agency_id, website_price, default_code, active = true }: Offer,
  index = 0,
  own: Values = {},
): Values => ({
  id: variantOf(id) + index,
  product_tmpl_id: id,
  sequence: index + 1,
  name,
  agency_id,
  website_price,
  default_code,
  active,
  ...own,
});

/**
 * Makes a field that a variant looks up in its template instead of storing a copy, so that the two
 * cannot differ. A missing template or value gives false, while 0 and an empty text are kept.
 */
const ofTemplate = (name: string): Field => ({
  type: 'value',
  // The computation gets the stored row, where the relation is a plain id. A record that was read
  // holds a pair of id and name instead, which `productOf` in the order lines unwraps.
  compute: ({ product_tmpl_id }, db) =>
    db.model('product.template').read([product_tmpl_id as number], [name])[0]?.[name] ?? false,
});

/**
 * `rooms` holds the finished variants of the lodgings. That is why lodgings are filtered out where
 * the other offers get their single variant: they would otherwise have one more product that is no
 * room.
 */
export function offerModels(offers: Offer[], rooms: Values[]): ModelDefinition[] {
  // Finds other offers in the same destiny. For record 9 among the neighbours 4, 9, 12 and 15,
  // `start` is 1. Once 9 is removed, index 1 holds 12, so the choice starts from the neighbour
  // that followed, and differs between offers. The record must be one of `offers`: otherwise
  // `start` would be -1 and the last neighbour would be removed.
  const related = (record: Offer): number[] => {
    const neighbours = offers.filter((other) => other['destiny_id'] === record['destiny_id']).map(({ id }) => id);
    const start = neighbours.indexOf(record.id);
    neighbours.splice(start, 1);
    return take(neighbours, start, 6);
  };
  // The template records merge stock values in two ways. For offers, `stockOf` comes after the
  // record and wins. For entrances and goods it comes first, so values set in their own rows are
  // kept.
  return [
    named('product.category', Object.values(categories)),
    named('travel.tag', tags),
    named('travel.service', services),
    {
      name: 'travel.tip',
      translated: ['name', 'description'],
      access: 'public',
      fields: { sequence: { type: 'number' } },
      records: tips.map(([name, description], index) => ({ id: index + 1, sequence: index + 1, name, description })),
    },
    withMessages(
      {
        name: 'product.template',
        translated: ['name', 'description', 'meeting_point', 'committee'],
        access: 'public',
        fields: {
          ...stockFields,
          categ_id: one('product.category'),
          agency_id: one('travel.agency'),
          destiny_id: one('travel.destiny'),
          zone_id: one('travel.zone'),
          place_ids: many('travel.place'),
          intercompany: { type: 'value' },
          tag_ids: many('travel.tag'),
          tip_ids: many('travel.tip'),
          tour_included: many('travel.service'),
          tour_excluded: many('travel.service'),
          stage_ids: many('travel.stage'),
          related_product_ids: many('product.template'),
          product_variant_ids: { type: 'one2many', model: 'product.product', inverse: 'product_tmpl_id' },
          rent_room_ids: { type: 'one2many', model: 'rent.house.room', inverse: 'house_id' },
          travel_origin_id: one('out.place'),
          travel_destination_id: one('out.place'),
          pickup_place_id: one('out.place'),
          deliver_place_id: one('out.place'),
          stop_place_duration_ids: { type: 'one2many', model: 'travel.stop', inverse: 'line_id' },
          vehicle_type_id: one('travel.vehicle.type'),
          ensurer_type_id: one('travel.insurance'),
          airport_origin_id: one('travel.airport'),
          airport_destination_id: one('travel.airport'),
          website_url: websiteUrl('/shop/product'),
        },
        methods: { set_app_viewed: setAppViewed('product.template') },
        records: [
          ...offers.map((record) => ({ ...record, ...stockOf(record), related_product_ids: related(record) })),
          ...[...entrances, ...goods].map((record) => ({ ...stockOf(record), ...record })),
        ],
      },
      'partner_id',
    ),
    {
      name: 'product.product',
      translated: ['name', 'variant_name', 'variant_description'],
      access: 'public',
      fields: {
        product_tmpl_id: one('product.template'),
        agency_id: one('travel.agency'),
        display_name: {
          type: 'value',
          // The variant's name is added in brackets, which tells the rooms of one lodging apart. A
          // `name` of 'A' with a `variant_name` of 'B' becomes 'A (B)' before the code is handled.
          compute: ({ default_code, name, variant_name }) =>
            withCode(default_code, variant_name ? `${name} (${variant_name})` : name),
        },
        // Only searched, by the names of the values.
        attribute_value_ids: { type: 'value', compute: ({ variant_name }) => variant_name ?? false },
        ...Object.fromEntries(
          ['service_type', 'product_type', 'event_ok', 'is_resource', 'sale_ok', 'purchase_ok', 'uom_id'].map(
            (name) => [name, ofTemplate(name)],
          ),
        ),
      },
      records: [
        ...rooms,
        ...[...offers, ...entrances, ...goods]
          .filter(({ service_type }) => service_type !== 'lodging')
          .map((record) => variant(record)),
      ],
    },
  ];
}
