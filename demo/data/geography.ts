/*
 * Holds the countries, states, destinations and places of the demo and turns them into models.
 * Compact rows refer to each other by number: a destination names its state, the state gives the
 * country, and a place takes its zone, state and country from its destination. Destination and
 * place ids are row positions counted from 1, so parallel lists such as the texts, cities and
 * heritage notes depend on the row order. The first twelve destinations are exported apart, and
 * only they get the airport, centre and terminal records where transports start and end.
 */
import { ModelDefinition, Values } from '../orm/types';
import { named, offerCounts, one, setAppViewed, websiteUrl } from './models';
import { popularity } from './values';

/**
 * Country code to id and name. `as const` keeps each entry a pair with known types, so that [0] is
 * a number for stateCountry, and lets `keyof typeof` check the codes used in `states`.
 */
const countries = {
  AR: [10, 'Argentina'],
  CL: [46, 'Chile'],
  CO: [49, 'Colombia'],
  CU: [51, 'Cuba'],
  DO: [61, 'República Dominicana'],
  EC: [63, 'Ecuador'],
  ES: [68, 'España'],
  MX: [156, 'México'],
  PE: [173, 'Perú'],
} as const;

const states: [id: number, name: string, country: keyof typeof countries][] = [
  [501, 'Oaxaca', 'MX'],
  [502, 'Quintana Roo', 'MX'],
  [503, 'Yucatán', 'MX'],
  [504, 'Jalisco', 'MX'],
  [511, 'Matanzas', 'CU'],
  [512, 'Santiago de Cuba', 'CU'],
  [521, 'Bolívar', 'CO'],
  [522, 'Antioquia', 'CO'],
  [523, 'San Andrés y Providencia', 'CO'],
  [531, 'Valparaíso', 'CL'],
  [532, 'Los Lagos', 'CL'],
  [541, 'Piura', 'PE'],
  [551, 'La Altagracia', 'DO'],
  [561, 'Santa Elena', 'EC'],
  [562, 'Guayas', 'EC'],
  [571, 'Salta', 'AR'],
  [581, 'Madrid', 'ES'],
  [582, 'Valencia', 'ES'],
];

/**
 * Destinations refer to these by position from 1, so 4 is 'Norte, Este'. An entry with a comma is
 * one zone, not two.
 */
const zones = ['Costa', 'Costa, norte', 'Oeste', 'Norte, Este', 'Islas', 'Sierra', 'Este'];

/**
 * The part of a destination that its places need too. Climate, text and popularity are added only
 * in the records of travel.destiny.
 */
export interface Destiny {
  id: number;
  name: string;
  /**
   * False for a destination without a zone, such as Ruta de los Lagos or Madrid.
   */
  zone_id: number | false;
  country_id: number;
  state_id: number;
}

/**
 * How many destinations have transport. `cities` needs an entry for each of them, since the
 * terminal records read cities[id - 1][0] and would throw on a gap. The same number decides which
 * destinations get reduced likes.
 */
const hubs = 12;

/** Destinations after the first twelve are remote: they have no flights, and local agencies sell their offers. */
const destinyRows: [name: string, zone: number | false, state: number, celsius: number][] = [
  ['Varadero', 1, 511, 28],
  ['Cartagena de Indias', 2, 521, 30],
  ['Valparaíso', 1, 531, 17],
  ['Puerto Escondido', 1, 501, 29],
  ['Máncora', 1, 541, 27],
  ['Punta Cana', 1, 551, 29],
  ['Salinas', 1, 561, 25],
  ['Tulum', 1, 502, 28],
  ['Valladolid', 4, 503, 27],
  ['Salta', 4, 571, 19],
  ['Santiago de Cuba', 4, 512, 29],
  ['Ruta de los Lagos', false, 532, 12],
  ['Barra de Navidad', 3, 504, 27],
  ['Guadalajara', 3, 504, 24],
  ['San Andrés', 5, 523, 28],
  ['Isla Mujeres', 5, 502, 28],
  ['Chiloé', 5, 532, 11],
  ['Medellín', 6, 522, 22],
  ['Guatapé', 6, 522, 20],
  ['Cafayate', 6, 571, 18],
  ['Cozumel', 5, 502, 28],
  ['Guayaquil', 3, 562, 26],
  ['Valencia', 7, 582, 19],
  ['Madrid', false, 581, 0],
];

/**
 * Matched to destinyRows by index, so both lists must change together. The false at index 20 keeps
 * the position of Cozumel, which has no text; removing it would give Cozumel the text of
 * Guayaquil.
 */
const destinyTexts = [
  'Veinte kilómetros de arena clara en una península estrecha. Por la mañana el mar está en calma y por la tarde la música sale a la calle.',
  'Murallas, balcones con flores y plazas que se llenan al caer el sol. A media hora en lancha esperan islas pequeñas con agua transparente.',
  'Cerros de casas pintadas que miran al Pacífico. Se recorre a pie, entre escaleras, miradores y cafés con vista al puerto.',
  'Bahías tranquilas para nadar y olas largas para quien viene con tabla. La comida se sirve en la arena y sin prisa.',
  'Sol casi todo el año en un pueblo de pescadores. Entre agosto y octubre las ballenas pasan cerca de la orilla.',
  'Palmeras hasta el borde del agua y arrecifes cerca de la costa. Es un buen lugar para descansar en familia.',
  'Malecón animado, playa urbana y un mirador sobre el punto más saliente de la costa. Los fines de semana hay feria de mariscos.',
  'Ruinas sobre un acantilado, cenotes de agua dulce y selva a pocos pasos del mar. Se disfruta mejor en bicicleta.',
  'Ciudad de calles de colores en el centro de la península. Sirve de base para visitar cenotes y pueblos de artesanos.',
  'Valles de piedra roja, viñedos de altura y peñas con guitarra. La ciudad conserva su plaza con recovas y su ritmo de siesta.',
  'Entre la bahía y la sierra, la ciudad más sonera de la isla. Las tardes se pasan en un patio, con café y conversación.',
  'Un recorrido de volcanes nevados, bosques húmedos y pueblos de madera. Cada etapa termina junto a un lago distinto.',
  'Un malecón con esculturas, calles empedradas y una bahía con sierra detrás. En invierno las ballenas entran a descansar.',
  'Plazas de cantera, mercados enormes y mariachis que afinan en la calle. A una hora crecen los agaves azules.',
  'Una isla pequeña con un mar de siete colores. Se le da la vuelta en moto en una mañana, con tres paradas para nadar.',
  'Cinco kilómetros de isla, carritos de golf y playas sin olas. El último barco vuelve tarde, y casi todos se quedan.',
  'Palafitos, iglesias de madera y niebla que se levanta a mediodía. La comida se cocina bajo tierra, entre vecinos.',
  'Una ciudad en un valle, con teleféricos como autobuses y flores todo el año. De noche se baila en los patios.',
  'Casas con zócalos pintados junto a un embalse lleno de islas. Una escalera de setecientos peldaños sube a la piedra.',
  'Viñedos a dos mil metros, cerros de colores y siestas largas. El vino se prueba donde se hace.',
  false,
  'Un río ancho, iguanas en el parque y un barrio de escalones azules. De aquí salen los barcos a las islas.',
  'Naranjos, azulejos y un río que ahora es un jardín. La playa queda al final del tranvía.',
  'Museos por la mañana, parques por la tarde y terrazas hasta que amanece.',
];

/**
 * Goes from state id to country code to country id: 511 gives 'CU', which gives 51. The `!` only
 * silences the compiler; an id that isn't in `states` throws a TypeError while the module loads.
 */
const stateCountry = (state: number): number => countries[states.find(([id]) => id === state)![2]][0];

/**
 * The row position becomes the id, and placeRows points at these ids. New rows belong at the end:
 * one in the middle would shift the ids after it, and with them the places, the texts and perhaps
 * the group of twelve.
 */
export const everyDestiny: Destiny[] = destinyRows.map(([name, zone_id, state_id], index) => ({
  id: index + 1,
  name,
  zone_id,
  state_id,
  country_id: stateCountry(state_id),
}));

/** The destinations that have every kind of transport. */
export const destinies = everyDestiny.slice(0, hubs);

/**
 * The second value of a heritage entry is a position in this list, counted from 1: 3 is 'Casa
 * señorial'.
 */
const structures = ['Fortaleza', 'Templo', 'Casa señorial', 'Espacio público'];
/**
 * placeRows uses these by position from 1. `zonings` has to keep the same length and order.
 */
const resources = ['Playa', 'Naturaleza', 'Patrimonio', 'Mirador', 'Mercado'];
/**
 * One zoning for each resource, read at resource - 1. A 'Mirador' is resource 4 and so 'rural'; a
 * 'Mercado' is 5 and 'urban'.
 */
const zonings = ['beach', 'rural', 'urban', 'rural', 'urban'];

/**
 * The numbers are a destination id and a resource, both from 1. A place's own id is its position,
 * which `heritage` uses as key, so a row inserted in the middle would move those entries to other
 * places.
 */
const placeRows: [name: string, destiny: number, resource: number, about: string][] = [
  ['Playa de las Conchas', 1, 1, 'Un tramo sin hoteles donde la marea deja caracolas de todos los tamaños.'],
  ['Cueva de los Murmullos', 1, 2, 'Galería natural en la que el viento suena como una conversación.'],
  ['Fortín de la Media Luna', 2, 3, 'Bastión circular con una sala de mapas y la mejor vista de la bahía.'],
  ['Plaza de los Naranjos', 2, 3, 'Soportales, puestos de dulces y música todos los jueves.'],
  ['Mirador del Faro Viejo', 3, 4, 'Terraza al pie de un faro que todavía enciende su lámpara.'],
  ['Escalera de los Poetas', 3, 3, 'Ciento veinte peldaños con versos escritos por los vecinos.'],
  ['Bahía del Carey', 4, 1, 'Ensenada pequeña en la que las tortugas desovan al final del verano.'],
  ['Laguna Escondida', 4, 2, 'Manglar que se recorre en lancha y que de noche brilla con cada remada.'],
  ['Muelle de los Pescadores', 5, 5, 'Al amanecer se subasta la pesca; a mediodía ya está en la mesa.'],
  ['Punta de las Ballenas', 5, 4, 'Acantilado bajo con bancos de madera y prismáticos de uso libre.'],
  ['Arrecife Coral Rosa', 6, 2, 'Piscinas naturales poco profundas, ideales para la primera vez con tubo.'],
  ['Jardín de los Colibríes', 6, 2, 'Sendero corto entre heliconias, con doce especies fáciles de ver.'],
  ['Mirador de la Chocolatera Alta', 7, 4, 'El mar rompe aquí por los dos lados y levanta columnas de espuma.'],
  ['Mercado del Malecón Norte', 7, 5, 'Ceviches, jugos y artesanía en un galpón abierto a la brisa.'],
  ['Cenote Luz de Luna', 8, 2, 'Una abertura en la roca deja entrar el sol durante veinte minutos.'],
  ['Templo del Viento Claro', 8, 3, 'Pequeña ruina sobre el mar que servía de guía a las canoas.'],
  ['Convento de las Siete Campanas', 9, 3, 'Claustro fresco y silencioso con un huerto de hierbas.'],
  ['Cenote del Norte', 9, 2, 'Agua azul, raíces que cuelgan y una escalera de madera nueva.'],
  ['Quebrada de las Flautas', 10, 2, 'Paredes rojas que devuelven el sonido; los músicos ensayan aquí.'],
  ['Casa del Algarrobo', 10, 3, 'Vivienda de adobe con patio, telares y una bodega que se visita.'],
  ['Balcón de la Sierra', 11, 4, 'Mirador de carretera con café recién colado y vista a la bahía.'],
  ['Patio de los Soneros', 11, 3, 'Tríos de guitarra desde el mediodía; quien quiere, canta.'],
  ['Isla del Arrayán', 12, 2, 'Bosque de troncos color canela al que se llega en bote de remos.'],
  ['Playa de las Ánimas', 13, 1, 'Se llega en taxi acuático, y se vuelve cuando el pescado está listo.'],
  ['Patio de los Agaves', 14, 5, 'Puestos de dulces, sombreros y una cantina con trío.'],
  ['Cayo del Ermitaño', 15, 1, 'Un banco de arena con cangrejos y una sola sombra.'],
  ['Punta de los Vientos', 16, 4, 'El primer lugar del país donde sale el sol.'],
  ['Muelle de las Almas Lentas', 17, 4, 'Una pasarela de madera que termina en el aire, sobre el océano.'],
  ['Jardín de las Orquídeas', 18, 2, 'Trescientas especies y un mariposario abierto.'],
  ['Calle de los Zócalos', 19, 3, 'Cada casa cuenta en su fachada a qué se dedica quien vive dentro.'],
  ['Garganta del Eco', 20, 2, 'Un pasillo de piedra roja donde siempre hay alguien con una quena.'],
  ['Laguna de los Flamencos', 21, 2, 'Una torre de madera, prismáticos y silencio.'],
  ['Escalones del Faro Azul', 22, 4, 'Cuatrocientos cuarenta y cuatro, con talleres y helados por el camino.'],
  ['Mercado de los Azulejos', 23, 5, 'Horchata, arroz y una cúpula de vidrio.'],
  ['Parque de los Libreros', 24, 5, 'Casetas de madera con libros usados, abiertas también en domingo.'],
];

/** Social value and structure of historic places, by place id. */
const heritage: Record<number, [social: string, structure: number]> = {
  3: ['historical', 1],
  4: ['heritage', 4],
  6: ['cultural', 4],
  16: ['historical', 2],
  17: ['religious', 2],
  20: ['historical', 3],
  22: ['heritage', 3],
};

/**
 * Place 3 shows the path: destiny 2 is Cartagena de Indias, which gives zone 2, state 521 and
 * country 49; resource 3 gives the zoning 'urban'; and heritage[3] gives 'historical' and
 * structure 1. Its street reads 'Cartagena de Indias, a 4 km del centro'.
 */
export const places: (Values & { id: number })[] = placeRows.map(([name, destiny, resource, about], index) => {
  // The city is renamed because `name` is already the place's own name.
  const { zone_id, country_id, state_id, name: city } = everyDestiny[destiny - 1];
  // Places without a heritage entry get false for both fields; without this pair, destructuring
  // undefined would throw.
  const [social_value, architectural_structure_id] = heritage[index + 1] ?? [false, false];
  return {
    id: index + 1,
    name,
    destiny_id: destiny,
    zone_id,
    country_id,
    state_id,
    zoning: zonings[resource - 1],
    social_value,
    resource_category_id: resource,
    architectural_structure_id,
    street: `${city}, a ${(index % 5) + 2} km del centro`,
    description: `${about} Se visita todo el año y la entrada se paga en el lugar.`,
    website_published: true,
    ...popularity(index + 1),
  };
});

/** The nearest city of each destination, with its distance in kilometres. */
export const cities: [name: string, distance: number][] = [
  ['La Habana', 140],
  ['Santa Marta', 230],
  ['Santiago de Chile', 115],
  ['Oaxaca de Juárez', 250],
  ['Piura', 185],
  ['Santo Domingo', 195],
  ['Guayaquil', 145],
  ['Cancún', 130],
  ['Mérida', 160],
  ['San Salvador de Jujuy', 95],
  ['Holguín', 140],
  ['Puerto Montt', 60],
];

/** Ids of the places where transports start and end, three for each destination. */
export const airportOf = (destiny: number) => destiny * 3 - 2;
/**
 * Second of the three ids: destiny 2 has 4, 5 and 6. The ids of two destinations never overlap,
 * and the out.place records are built with the same functions.
 */
export const centreOf = (destiny: number) => destiny * 3 - 1;
export const cityOf = (destiny: number) => destiny * 3;

/**
 * The `named` lists must keep the order that the rows count on. In travel.destiny later spreads
 * win, so `likes` has to follow popularity: Barra de Navidad, at index 12, gets 12 likes.
 * Fahrenheit is rounded from celsius, 28 becoming 82. The out.place records come from `destinies`
 * alone, so remote destinations have none.
 */
export const geographyModels: ModelDefinition[] = [
  {
    name: 'res.country',
    translated: ['name'],
    access: 'public',
    order: 'name',
    records: Object.entries(countries).map(([code, [id, name]]) => ({ id, name, code })),
  },
  {
    name: 'res.country.state',
    access: 'public',
    order: 'name',
    fields: { country_id: one('res.country') },
    records: states.map(([id, name, country]) => ({ id, name, country_id: countries[country][0] })),
  },
  named('travel.zone', zones),
  named('travel.structure', structures),
  named('travel.resource.category', resources),
  {
    name: 'travel.destiny',
    translated: ['description'],
    access: 'public',
    fields: {
      zone_id: one('travel.zone'),
      state_id: one('res.country.state'),
      country_id: one('res.country'),
      website_url: websiteUrl('/destiny'),
      ...offerCounts('destiny_id'),
      out_place_ids: { type: 'one2many', model: 'out.place', inverse: 'destiny_id' },
      place_count_front: {
        type: 'number',
        // Counts the stored places instead of keeping a number. Varadero starts with two, places 1
        // and 2.
        compute: ({ id }, db) => db.model('travel.place').count([['destiny_id', '=', id]]),
      },
    },
    methods: { set_app_viewed: setAppViewed('travel.destiny') },
    records: destinyRows.map(([, , , celsius], index) => ({
      ...everyDestiny[index],
      description: destinyTexts[index],
      celsius,
      fahrenheit: celsius && Math.round(celsius * 1.8 + 32),
      ...popularity(index + 1),
      // Remote destinations have few likes, so that the home page doesn't show them.
      ...(index < hubs ? {} : { likes: index }),
    })),
  },
  {
    name: 'travel.place',
    translated: ['description', 'street'],
    access: 'public',
    fields: {
      zone_id: one('travel.zone'),
      destiny_id: one('travel.destiny'),
      state_id: one('res.country.state'),
      country_id: one('res.country'),
      resource_category_id: one('travel.resource.category'),
      architectural_structure_id: one('travel.structure'),
      resource_id: { type: 'value' },
      website_url: websiteUrl('/place'),
      ...offerCounts('place_ids'),
    },
    methods: { set_app_viewed: setAppViewed('travel.place') },
    records: places,
  },
  {
    name: 'out.place',
    translated: ['name'],
    access: 'public',
    fields: { destiny_id: one('travel.destiny') },
    records: destinies.flatMap(({ id, name }) => [
      { id: airportOf(id), name: `Aeropuerto de ${name}`, destiny_id: id },
      { id: centreOf(id), name: `Centro de ${name}`, destiny_id: id },
      { id: cityOf(id), name: `Terminal de ${cities[id - 1][0]}`, destiny_id: id },
    ]),
  },
];
