/*
 * Builds the demo catalogue of packages, excursions, activities and assistance services, and the
 * day-by-day stages behind some of them. The tuples in the row tables are mapped through offer,
 * and much of what a tuple lacks, such as group sizes or flags, is worked out from its position.
 * Packages and assistances also call stagesOf, which appends to the one shared stages array and
 * returns the new ids. Stage ids therefore depend on the order in which the constants are
 * evaluated. stageModel hands out that same array, and tours joins the four lists.
 */
import { ModelDefinition, Values } from '../orm/types';
import { destinies, everyDestiny, places } from './geography';
import { lodgings } from './lodgings';
import { many, one } from './models';
import { includedServices, Offer, offer } from './offers';
import { flags, take } from './values';

/**
 * Filled as a side effect of stagesOf. A stage's id is its position plus one, so entries may only
 * be appended: removing or sorting them would break the ids already stored in stage_ids. Packages
 * take ids 1 to 91, assistances 92 to 115.
 */
const stages: Values[] = [];

/**
 * Texts for days that are neither the first, the last nor a change of place. Each title ends so
 * that the destination's name can follow it, as in "Día 2: Paseo por" plus the name.
 */
const middles: [title: string, about: string][] = [
  [
    'Paseo por',
    'Por la mañana se recorre lo más conocido con un guía del lugar. La tarde queda libre, y quien quiere sigue con él hasta un mirador.',
  ],
  [
    'Sabores de',
    'Visita al mercado, clase de cocina y almuerzo largo con lo que se ha comprado. Se puede pedir un menú sin carne ni pescado.',
  ],
  ['A su aire en', 'Nadie espera a nadie: bicicletas, sombrillas y toallas están incluidas.'],
];

/** Describes a day of a trip with one destination a day. */
function describeDay(stops: number[], day: number): [title: string, about: string] {
  // Day 0 has to be handled first, because the next check would compare it with stops[-1], which
  // is undefined, and take it for a change of place. It also means that a trip of a single day is
  // an arrival, not a farewell.
  if (!day) {
    return [
      'Llegada a',
      'Un conductor espera con su nombre y lo lleva al hotel. Antes de la cena el grupo se conoce con un refresco en la terraza.',
    ];
  }
  // A change of place wins over the farewell, so a trip that moved on its last day would end with
  // this text. With stops [8, 8, 9, 9], the days are arrival, middle, journey and farewell.
  if (stops[day] !== stops[day - 1]) {
    return [
      'Camino a',
      'Se viaja después del desayuno, con dos paradas para estirar las piernas. El equipaje va aparte y ya está en la habitación.',
    ];
  }
  // Middle texts are chosen by the day's number and not by how many were used before. For [1, 1,
  // 11, 11, 11], day 1 takes entry 0, day 2 is the journey, day 3 takes entry 2 and day 4 is the
  // farewell.
  return day === stops.length - 1
    ? ['Despedida de', 'Último baño, últimas compras y traslado al aeropuerto tres horas antes del vuelo.']
    : middles[(day - 1) % middles.length];
}

/**
 * Creates one stage for each entry of stops, which holds a destination id per day, and returns the
 * new ids in day order. Repeated ids mean further days in the same place. Calling it twice with
 * the same list creates two sets of stages, and an empty list creates none.
 */
export function stagesOf(stops: number[]): number[] {
  return stops.map((destiny, day) => {
    // Ids count from 1 and the array from 0, so everyDestiny must be ordered by id without gaps.
    // An id beyond its end throws here, as undefined can't be destructured.
    const { name, zone_id, country_id } = everyDestiny[destiny - 1];
    // Works for lodgings and places alike, because both carry destiny_id. A destination without
    // matching records gets an empty list.
    const idsHere = (records: Offer[]) =>
      records.filter((record) => record['destiny_id'] === destiny).map(({ id }) => id);
    // Kept in a variable so that place_ids and place_count come from the same result and can't
    // disagree.
    const place_ids = idsHere(places);
    // Must be read before the push below, which changes the length. The map callback pushes
    // exactly one stage per day, so the ids of a trip are consecutive.
    const id = stages.length + 1;
    const [title, description] = describeDay(stops, day);
    // The sequence starts again at 1 for each trip, while the id runs on across all of them. Tags
    // move along with the id and wrap around: stage 7 gets tags 8 and 1, stage 8 gets 1 and 2. The
    // included services are spread last, so their keys would replace equal ones above.
    stages.push({
      id,
      name: `Día ${day + 1}: ${title} ${name}`,
      sequence: day + 1,
      description,
      meeting_point: day ? `Recepción del hotel en ${name}` : `Aeropuerto de ${name}`,
      destiny_id: destiny,
      zone_id,
      country_id,
      lodging_ids: idsHere(lodgings),
      place_ids,
      place_count: place_ids.length,
      tag_ids: take([1, 2, 3, 4, 5, 6, 7, 8], id, 2),
      ...includedServices(id),
    });
    return id;
  });
}

/** Numbers the offers of a kind: `count` ids from `first` on, and all further ones from `others` on. */
const idsFrom = (first: number, count: number, others: number) => (index: number) =>
  index < count ? first + index : others + index - count;

/** The first agency sells twelve packages, which is more than one page of its list. */
const packageRows: [name: string, destiny: number, hours: number, price: number, about: string, stops?: number[]][] = [
  ['Mar y música', 1, 96, 640, 'Playa por la mañana y trova por la noche'],
  ['Murallas e islas', 2, 120, 890, 'Tres noches en la ciudad vieja y dos frente al mar'],
  ['Velero privado', 7, 36, 1250, 'Día y medio en el mar, con patrón y cocinera'],
  ['Cerros y cafés', 3, 72, 410, 'Paseos a pie con artistas y cocineros del puerto'],
  ['Primera ola', 4, 120, 560, 'Cinco clases de surf y tiempo para la hamaca'],
  ['Temporada de ballenas', 5, 96, 620, 'Dos salidas en barco con una bióloga a bordo'],
  ['Semana en familia', 6, 168, 1480, 'Todo incluido, con actividades para cada edad'],
  ['Cenotes y ruinas', 8, 96, 780, 'Baños de agua dulce antes de que lleguen los grupos'],
  ['Pueblos de artesanos', 9, 72, 390, 'Talleres de barro, telar y cocina'],
  ['Son y sierra', 11, 120, 690, 'Ensayos abiertos, café de altura y una noche en el campo'],
  ['Siete lagos', 12, 168, 1320, 'Un lago por día, en bote, a pie o en bicicleta'],
  ['Varadero sin reloj', 1, 72, 450, 'Tres días de descanso con traslados a la hora que se quiera'],
  ['Aniversario en la muralla', 2, 48, 520, 'Habitación con balcón y cena para dos'],
  ['Puerto de poetas', 3, 48, 290, 'Casas, versos y miradores en un fin de semana'],
  ['Arrecife para principiantes', 6, 96, 870, 'Bautizo de buceo y dos salidas con tubo'],
  ['Tulum en bicicleta', 8, 72, 480, 'Rutas llanas, paradas largas y equipaje aparte'],
  ['Volcanes y termas', 12, 96, 940, 'Caminatas cortas y aguas calientes al atardecer'],
  ['Valles de altura', 10, 120, 760, 'Piedra roja, viñedos y peñas con guitarra'],
  ['De la playa al son', 1, 120, 830, 'Dos días de arena y tres de música', [1, 1, 11, 11, 11]],
  ['Península a dos ritmos', 8, 96, 910, 'Primero el mar de Tulum, después los patios de Valladolid', [8, 8, 9, 9]],
  ['Chile de mar y nieve', 3, 144, 1390, 'Del puerto de los murales a los volcanes del sur', [3, 3, 12, 12, 12]],
  ['Tres puertos, un mar', 7, 120, 1150, 'Ballenas, surf y versos en tres países', [7, 5, 5, 3, 3]],
  ['Entre dos bahías', 4, 72, 430, 'Una casa pequeña, dos playas y ningún plan'],
  ['Luna llena en la laguna', 4, 48, 340, 'Una noche en lancha y otra en hamaca'],
];

/**
 * Rows 0 to 19 get ids 81 to 100, and rows 20 to 23 get 301 to 304. The excursions continue at
 * 321, so this table can grow to 40 rows before the ids collide. Inserting a row in the middle
 * shifts the ids of all later ones.
 */
const packageNumber = idsFrom(81, 20, 301);

/**
 * The number of stages is the duration in whole days, five at most: 36 hours give one stage, 168
 * hours give five instead of seven. A row with its own stops skips this calculation. Group sizes
 * run through 12, 8 and 4. After the first twelve rows, agency 5 gets the packages to destination
 * 10 and agency 3 the others. The two motivations start at the row's index and wrap, so row 3 gets
 * gastronomy and culture.
 */
const packages = packageRows.map(([name, destiny, duration, price, about, stops], index) =>
  offer(
    packageNumber(index),
    'package',
    name,
    destiny,
    price,
    `${about}. Incluye alojamiento y traslados desde el aeropuerto. Los grupos son pequeños.`,
    {
      agency_id: index < 12 ? 8 : destiny === 10 ? 5 : 3,
      sequence: index + 1,
      duration,
      start_hour: '08:30',
      min_pax: 2,
      max_pax: 12 - (index % 3) * 4,
      meeting_point: `Aeropuerto de ${destinies[destiny - 1].name}`,
      committee: index % 4 ? false : 'Elena Robledo, dirección\nMartín Solís, logística',
      stage_ids: stagesOf(stops ?? Array(Math.min(Math.floor(duration / 24), 5)).fill(destiny)),
      ...flags('txn_motivation', ...take(['culture', 'sun_beach', 'nature', 'gastronomy'], index, 2)),
      ...flags('txn_style', ...take(['family', 'friends', 'couple', 'open_groups'], index, 2)),
    },
  ),
);

/**
 * The hours are stored as the duration without conversion. Unlike packages, these rows have no
 * stops and create no stages.
 */
const excursionRows: [name: string, destiny: number, hours: number, price: number, about: string][] = [
  ['Cayos en velero', 1, 7, 85, 'Navegación tranquila, dos paradas para nadar y almuerzo a bordo'],
  ['Casco antiguo a pie', 2, 3, 28, 'Historias de piratas, balcones y campanas'],
  ['Ascensores y murales', 3, 4, 32, 'Subidas en funicular y bajadas por calles pintadas'],
  ['Laguna luminosa', 4, 3, 38, 'Salida nocturna en lancha para ver brillar el agua'],
  ['Avistamiento de ballenas', 5, 4, 55, 'Barco pequeño y distancia respetuosa'],
  ['Sendero de los colibríes', 6, 2, 24, 'Caminata corta con prismáticos incluidos'],
  ['Ruta del marisco', 7, 5, 46, 'Del muelle a la mesa con una cocinera del barrio'],
  ['Dos cenotes y un pueblo', 8, 6, 59, 'Baño temprano y comida casera'],
  ['Claustros y huertos', 9, 3, 26, 'Visita silenciosa con merienda de convento'],
  ['Quebrada de las Flautas', 10, 8, 67, 'Paisajes rojos y un concierto entre las rocas'],
  ['Noche de trova', 11, 4, 35, 'Tres patios, tres tríos y un guía que sabe callar'],
  ['Isla del Arrayán', 12, 6, 72, 'Remo suave hasta un bosque color canela'],
  ['Varadero en coche antiguo', 1, 3, 64, 'Capota abierta, chófer con historias y parada en la caracola'],
  ['Islas en lancha', 2, 8, 78, 'Tres playas, una sombra y pescado frito'],
  ['Casas de poetas', 3, 5, 41, 'Tres casas, muchas escaleras y un brindis con vista al puerto'],
  ['Tortugas al amanecer', 4, 2, 29, 'Se acompaña a las crías hasta la orilla, sin tocarlas'],
  ['Olas del norte', 5, 4, 49, 'Tabla, traje y un instructor por cada tres personas'],
  ['Arrecife para curiosos', 6, 4, 53, 'Tubo, aletas y una bióloga que lo explica todo'],
  ['Atardecer en la Chocolatera', 7, 2, 21, 'El punto más saliente de la costa cuando cambia la luz'],
  ['Ruinas sin gente', 8, 3, 44, 'Entrada a primera hora y desayuno frente al mar'],
  ['Pueblos del henequén', 9, 7, 57, 'Un tren pequeño, un cenote y una hacienda'],
  ['Café de la sierra', 11, 6, 38, 'De la planta a la taza, con caminata corta'],
  ['Volcán en raquetas', 12, 5, 69, 'Nieve fácil, bastones incluidos y sopa caliente al volver'],
];

/**
 * Endings of the txn_motivation flags, used in turn by row. The empty first entry means that every
 * fourth excursion, beginning with the first, sets no such flag.
 */
const motivations = [[], ['sun_beach', 'culture'], ['city_tourism'], ['nature', 'relax']];

/**
 * Rows 0 to 11 get ids 51 to 62, and rows 12 to 22 get 321 to 331. The activities continue at 341,
 * which leaves room for nine more rows.
 */
const excursionNumber = idsFrom(51, 12, 321);

/**
 * The text promises a minimum of four people, so it has to change together with min_pax, and none
 * of the values for max_pax may drop below four. The first row gets no style flags at all. Rows
 * with an odd index offer English besides Spanish, and every third row starts in the afternoon.
 */
const excursions = excursionRows.map(([name, destiny, duration, price, about], index) =>
  offer(
    excursionNumber(index),
    'tour',
    name,
    destiny,
    price,
    `${about}. Se sale con un mínimo de cuatro personas. El regreso es al mismo punto de encuentro.`,
    {
      sequence: index + 1,
      duration,
      start_hour: index % 3 ? '09:00' : '16:30',
      min_pax: 4,
      max_pax: [12, 16, 5, 8][index % 4],
      meeting_point: `Centro de ${destinies[destiny - 1].name}`,
      ...flags('txn_motivation', ...motivations[index % motivations.length]),
      ...flags('txn_style', ...(index ? ['family', 'friends'] : [])),
      ...flags('txn_assistance_language', 'spanish', ...(index % 2 ? ['english'] : [])),
    },
  ),
);

/**
 * The theme is only the ending of a selection key: "social" is stored as
 * "txn_activity_theme_social". A new theme must therefore be spelled like the ending of an
 * existing key.
 */
const activityRows: [name: string, destiny: number, price: number, theme: string, about: string][] = [
  ['Clase de son cubano', 1, 18, 'social', 'Una hora de pasos y otra de baile'],
  ['Paseo por la ciudad vieja', 2, 22, 'cultural', 'Talleres, patios y un café que no sale en los mapas'],
  ['Taller de grabado', 3, 35, 'cultural', 'Cada persona se lleva su lámina impresa'],
  ['Surf al amanecer', 4, 40, 'sport', 'Clase para principiantes con tabla incluida'],
  ['Pesca con red', 5, 48, 'nature', 'Dos horas en el mar con una familia de pescadores'],
  ['Yoga en la arena', 6, 15, 'sport', 'Sesión suave para todos los niveles'],
  ['Cocina de la costa', 7, 44, 'social', 'Mercado, fogón y mesa compartida'],
  ['Baño de bosque', 8, 30, 'nature', 'Caminar despacio, respirar y escuchar la selva'],
  ['Tejer en telar de cintura', 9, 26, 'academic', 'Técnica antigua explicada por quien la usa a diario'],
  ['Cata de vinos de altura', 10, 52, 'business', 'Seis copas y una tabla de quesos del valle'],
  ['Ensayo con soneros', 11, 20, 'cultural', 'Se entra por la cocina y se sale cantando'],
  ['Remo en el lago', 12, 33, 'sport', 'Kayak doble, agua quieta y termo con chocolate'],
  ['Noche de estrellas', 12, 27, 'science', 'Dos telescopios, mantas y un astrónomo con paciencia'],
  ['Misa de campanas', 9, 12, 'religious', 'Subida a la torre y coro del convento'],
  ['Cuidar el arrecife', 6, 36, 'nature', 'Una mañana de trabajo con quienes plantan corales'],
  ['Café y ciudadanía', 2, 16, 'politic', 'Charla con vecinas que han salvado su plaza'],
  ['Dulces de convento', 9, 24, 'social', 'Tres recetas y una caja para llevar'],
  ['Fotografía en los cerros', 3, 39, 'cultural', 'Luz de tarde, escaleras y consejos para el teléfono'],
  ['Bicicleta hasta el faro', 7, 19, 'sport', 'Ruta llana con parada para ceviche'],
  ['Lengua maya en dos horas', 8, 21, 'academic', 'Saludar, agradecer y pedir de comer'],
  ['Nudos de pesca', 5, 17, 'social', 'Los pescadores enseñan lo que hacen cuando no hay pesca'],
  ['Reunión en la arena', 4, 60, 'business', 'Mesa, sombra y conexión para equipos de ocho personas'],
];

/**
 * Rows 0 to 9 get ids 41 to 50, and rows 10 to 21 get 341 to 352. From 361 on the ids belong to
 * the assistances.
 */
const activityNumber = idsFrom(41, 10, 341);

/**
 * The table has no hours, so the duration cycles through 2, 3 and 4 by row. The maximum group size
 * goes 8, 6, 4, 2 and starts again, which keeps it above min_pax. Moving a row changes these
 * values, its mode and its motivation.
 */
const activities = activityRows.map(([name, destiny, price, theme, about], index) =>
  offer(
    activityNumber(index),
    'activity',
    name,
    destiny,
    price,
    `${about}. El grupo es pequeño y no hace falta experiencia. Los materiales están incluidos.`,
    {
      sequence: index + 1,
      duration: 2 + (index % 3),
      min_pax: 1,
      max_pax: 8 - (index % 4) * 2,
      txn_activity_theme: `txn_activity_theme_${theme}`,
      txn_activity_mode: `txn_activity_mode_${['individual', 'group', 'incentive'][index % 3]}`,
      ...flags('txn_motivation', index % 2 ? 'culture' : 'relax'),
      ...flags('txn_style', 'friends', 'open_groups'),
    },
  ),
);

/**
 * There is no destination column, because the rows are spread over the destinations by their
 * position. The category is again the ending of a key.
 */
const assistanceRows: [name: string, category: string, price: number, about: string][] = [
  ['Recepción en el aeropuerto', 'vip', 45, 'Una persona espera con su nombre y lo acompaña hasta el coche'],
  ['Asistente por un día', 'plus', 90, 'Reservas, compras y traducción sin salir del hotel'],
  ['Ayuda con el equipaje', 'standard', 15, 'Recogida, custodia y entrega a la hora acordada'],
  ['Intérprete para reuniones', 'plus', 110, 'Preparación previa y actas en dos idiomas'],
  ['Acompañamiento médico', 'vip', 130, 'Cita, traslado y alguien de confianza en la consulta'],
  ['Trámite de documentos', 'standard', 35, 'Copias, citas y seguimiento hasta el sello'],
  ['Cuidado de niños', 'plus', 28, 'Personal titulado y juegos según la edad'],
  ['Sala de espera tranquila', 'vip', 38, 'Sillones, ducha y merienda antes del vuelo'],
  ['Guía para personas mayores', 'standard', 42, 'Ritmo pausado, paradas y transporte adaptado'],
  ['Apoyo en congresos', 'plus', 75, 'Acreditación, horarios y un chat siempre atendido'],
  ['Silla de ruedas y rampa', 'standard', 22, 'Entrega en el hotel y un vehículo con plataforma'],
  ['Paseo de mascotas', 'standard', 14, 'Una hora de calle, agua fresca y fotos para su dueño'],
  ['Compras a domicilio', 'standard', 12, 'Farmacia, mercado o regalos, con recibo'],
  ['Mesa en el restaurante lleno', 'vip', 25, 'Conocemos al cocinero y también su lista de espera'],
  ['Cumpleaños lejos de casa', 'plus', 95, 'Tarta, músicos y alguien que se ocupa de las velas'],
  ['Teléfono y conexión', 'standard', 18, 'Tarjeta local puesta y probada antes de salir del aeropuerto'],
  ['Equipaje perdido', 'vip', 55, 'Reclamación, ropa para dos días y entrega en la habitación'],
  ['Traducción de un menú entero', 'standard', 9, 'Con alergias marcadas y una recomendación sincera'],
  ['Ensayo de boda', 'vip', 160, 'Lugar, papeles, flores y un plan para la lluvia'],
  ['Acompañante nocturno', 'plus', 48, 'Vuelve con usted del concierto a la puerta del hotel'],
  ['Ayuda con el coche de renta', 'standard', 20, 'Revisión, fotos y firma sin letra pequeña'],
  ['Piano en la suite', 'vip', 240, 'Afinado, subido y bajado sin que nadie se entere'],
  ['Turno en la peluquería', 'standard', 8, 'Cita, trayecto y una opinión si se pide'],
  ['Despertador con café', 'plus', 11, 'A la hora pedida, con el café como le gusta'],
];

/**
 * Rows 0 to 9 get ids 71 to 80, and rows 10 to 23 get 361 to 374. The first block can't be longer,
 * as the packages begin at 81.
 */
const assistanceNumber = idsFrom(71, 10, 361);

/**
 * Evaluated after packages, which is why the stages made here follow those of the packages. An
 * earlier call would renumber both.
 */
const assistances = assistanceRows.map(([name, category, price, about], index) => {
  // Turns the row's index into an id from 1 to the number of destinations and starts again at 1
  // when the rows outnumber them.
  const destiny = (index % everyDestiny.length) + 1;
  // The agency follows from the id and not from the row: ids divisible by 3, such as 72 or 363, go
  // to agency 3 and the rest to agency 8. New id ranges would thus reassign them. Each service has
  // a single stage, which is day 0 and so reads as an arrival. The category is stored twice, as a
  // selected key and as a flag.
  return offer(
    assistanceNumber(index),
    'assistance',
    name,
    destiny,
    price,
    `${about}. Disponible todos los días en ${everyDestiny[destiny - 1].name}. Se puede cambiar la hora hasta la víspera.`,
    {
      // The brand assists travellers everywhere.
      agency_id: assistanceNumber(index) % 3 ? 8 : 3,
      sequence: index + 1,
      stage_ids: stagesOf([destiny]),
      txn_assistance_category: `txn_assistance_category_${category}`,
      ...flags('txn_assistance_category', category),
      txn_assistance_mode: `txn_assistance_mode_${index % 2 ? 'official' : 'private'}`,
      ...flags('txn_assistance_language', 'spanish', 'english'),
    },
  );
});

/**
 * The order matters to code that picks by position, like the bookings in trips.ts: packages are at
 * 0 to 23, excursions at 24 to 46, activities at 47 to 68 and assistances at 69 to 92.
 */
export const tours: Offer[] = [...packages, ...excursions, ...activities, ...assistances];

/**
 * Only relations are declared under fields, while the records also carry plain values such as
 * sequence and place_count. The records are the live array, not a copy, so a later call of
 * stagesOf adds to it as well.
 */
export const stageModel: ModelDefinition = {
  name: 'travel.stage',
  translated: ['name', 'description', 'meeting_point'],
  access: 'public',
  fields: {
    destiny_id: one('travel.destiny'),
    zone_id: one('travel.zone'),
    country_id: one('res.country'),
    lodging_ids: many('product.template'),
    place_ids: many('travel.place'),
    tag_ids: many('travel.tag'),
    tour_included: many('travel.service'),
    tour_excluded: many('travel.service'),
  },
  records: stages,
};
