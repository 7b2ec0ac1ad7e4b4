/*
 * Turns a table of twelve destinations into the offers sold there. Each row becomes a tour, an
 * activity and a package through `sell`, which adds the texts, times, group sizes and flags that
 * the table leaves out. The position of a row matters, since the ids, the sequence and the choice
 * of motivations are computed from it. Moving a row therefore gives other ids to its offers, while
 * the destination number stays with the row.
 */
import { everyDestiny } from './geography';
import { Offer, offer, ServiceType } from './offers';
import { stagesOf } from './tours';
import { flags, take } from './values';

/**
 * `about` is written without a full stop, because `sell` puts one after it and continues with its
 * own sentence about the city.
 */
type Row = [name: string, price: number, about: string];

/** An excursion, an experience and a package for each remote destination. */
const rows: [destiny: number, tour: Row, activity: Row, trip: Row][] = [
  [
    13,
    ['Taxi acuático a las playas', 34, 'Tres caletas sin carretera y comida en la última'],
    ['Sal, limón y ostiones', 27, 'Una barra, un cuchillo y quien sabe usarlo'],
    ['Bahía de invierno', 710, 'Ballenas por la mañana y galerías por la tarde'],
  ],
  [
    14,
    ['Entre agaves', 58, 'Un tren lento, un horno y una cata corta'],
    ['Trompeta de plaza', 25, 'Una canción completa en dos horas, aunque no se sepa leer música'],
    ['Cantera y mariachi', 480, 'Tres noches en el centro, con entradas para el domingo'],
  ],
  [
    15,
    ['Vuelta a la isla', 42, 'En carrito y con tres paradas para nadar'],
    ['Pan de coco', 19, 'Se amasa en el patio y se come caliente'],
    ['Siete colores', 830, 'Cinco días de agua clara y ninguna reunión'],
  ],
  [
    16,
    ['Faro del primer sol', 23, 'Se sale de noche y se desayuna mirando al este'],
    ['Nadar sin olas', 21, 'Para quien aprende tarde y quiere aprender bien'],
    ['El barco de las once', 560, 'Dos noches que casi siempre acaban en tres'],
  ],
  [
    17,
    ['Pingüinos e iglesias', 66, 'Barca por la mañana y tejuelas por la tarde'],
    ['Curanto entre vecinos', 37, 'Se cava, se espera y se come hasta que anochece'],
    ['Una semana de niebla', 940, 'Palafitos, botas prestadas y lana recién hilada'],
  ],
  [
    18,
    ['Barrios en teleférico', 26, 'Murales, escaleras eléctricas y helado de mango'],
    ['Arreglo de flores', 31, 'Con las que bajan los silleteros de la montaña'],
    ['Eterna primavera', 590, 'Cuatro días de café, parques y baile'],
  ],
  [
    19,
    ['Setecientos peldaños', 29, 'Subida temprana, con agua, sombra y aplausos'],
    ['Pintar un zócalo', 24, 'Cada persona deja el suyo en una tabla y se lo lleva'],
    ['Casas de colores', 370, 'Fin de semana de embalse, kayak y trucha'],
  ],
  [
    20,
    ['Quebrada a caballo', 61, 'Tres horas al paso y una empanada al final'],
    ['Vendimia por un día', 47, 'Tijeras, canasta y almuerzo con la familia de la bodega'],
    ['Altura y torrontés', 720, 'Cinco bodegas, una de ellas a tres mil metros'],
  ],
  [
    21,
    ['Deriva en el arrecife', 79, 'La corriente lleva y el guía señala'],
    ['Primer respiro bajo el agua', 65, 'Piscina, mar poco profundo y foto de recuerdo'],
    ['Cuaderno de buceo', 1180, 'Ocho inmersiones y una tarde para secarse'],
  ],
  [
    22,
    ['Manglar en canoa', 33, 'Garzas, cangrejos y un remero que canta bajito'],
    ['Encebollado de madrugada', 14, 'La sopa que arregla la ciudad, explicada por quien la sirve'],
    ['Antesala de las islas', 450, 'Tres días de río antes de embarcar'],
  ],
  [
    23,
    ['Albufera al atardecer', 28, 'Barca de percha y arroz recién hecho'],
    ['Arroz a leña', 49, 'Naranjo seco, fuego bajo y nadie que remueva'],
    ['Azahar y pólvora', 690, 'Cuatro días de fiesta con un hotel donde se duerme'],
  ],
  [
    24,
    ['Museo sin colas', 45, 'Diez cuadros, una hora y media y un café'],
    ['Vermut y zarzuela', 22, 'Aperitivo con cantantes en una taberna de barrio'],
    ['Madrid en tres cenas', 610, 'De día se pasea, que de noche hay trabajo'],
  ],
];

/**
 * Lengths in hours. The 96 hours of a package are four days, in step with the four stages it gets
 * below, so change both together.
 */
const hours: Partial<Record<ServiceType, number>> = { tour: 4, activity: 2, package: 96 };

/**
 * `index` is the position of the row, not of the offer. The three offers of a row therefore share
 * their sequence and motivations: those of the third row all have sequence 102.
 */
function sell(id: number, kind: ServiceType, destiny: number, [name, price, about]: Row, index: number): Offer {
  // Destinations are numbered from 1 and the array from 0, so destination 13 reads element 12. A
  // number without a destination would fail here, as there is nothing to take the name from.
  const { name: city } = everyDestiny[destiny - 1];
  return offer(id, kind, name, destiny, price, `${about}. Lo organiza gente de ${city}, en grupos pequeños.`, {
    sequence: 100 + index,
    duration: hours[kind],
    start_hour: '09:30',
    min_pax: 2,
    max_pax: 10,
    meeting_point: `Centro de ${city}`,
    ...flags('txn_motivation', ...take(['culture', 'nature', 'relax', 'gastronomy'], index, 2)),
    ...flags('txn_style', 'friends', 'couple'),
  });
}

/**
 * Each kind has its own block of twelve ids: 401 to 412 for tours, 413 to 424 for activities and
 * 425 to 436 for packages. The fourth row gets 404, 416 and 428. A thirteenth row would give its
 * tour the id 413, which the first activity already has, so the blocks must be moved before the
 * table grows. The stages of a package are four times the same destination, as it stays in one
 * place.
 */
export const regionalTours: Offer[] = rows.flatMap(([destiny, tour, activity, trip], index) => [
  sell(401 + index, 'tour', destiny, tour, index),
  sell(413 + index, 'activity', destiny, activity, index),
  { ...sell(425 + index, 'package', destiny, trip, index), stage_ids: stagesOf(Array(4).fill(destiny)) },
]);
