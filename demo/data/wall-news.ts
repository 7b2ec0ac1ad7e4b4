/*
 * Holds the posts of the demo wall with their nested comments. Times are ages in hours instead of
 * dates, so the posts stay equally recent whenever the demo runs. Authors are numeric ids behind
 * readable constants, and the helpers destiny and place turn record ids into HTML links while the
 * list is being built. The records from geography must therefore be complete when this module
 * loads. Nothing here sorts or checks the entries, so their order and ages are kept by hand.
 */
import { destinies, places } from './geography';
import { slug } from './values';

/**
 * A tuple that contains itself, so answers can be nested to any depth. The first post goes three
 * levels deep, with ages of 0.8, 0.7 and 0.6 hours. An answer must have a smaller age than the
 * comment it replies to, or it would appear to come before it. Within a list, the oldest comment
 * stands first, the reverse of the order of the posts.
 */
export type Comment = [author: number, hoursAgo: number, text: string, answers?: Comment[]];

/**
 * Only the author, the age and the content are required. Posts without a destination, pictures or
 * comments leave those keys out instead of giving empty values, so readers of this type must
 * expect undefined.
 */
export interface News {
  /**
   * An id from the constants below, from 4 to 25, not a name.
   */
  author: number;
  /**
   * Counts back from now and may be a fraction. It has to grow from one post to the next, from 1
   * to 400 at present, because the list promises the newest first. Comments need a smaller value
   * than their post.
   */
  hoursAgo: number;
  /** A link to the record that the news is about. */
  about?: string;
  /** HTML. */
  content: string;
  /** Names that choose the motifs of the pictures. */
  pictures?: string[];
  /**
   * Holds the top level only, as answers sit inside the comment they belong to. Counting all
   * replies to a post therefore takes a recursive walk.
   */
  comments?: Comment[];
}

/**
 * Builds the address from the record's name and id, even when another text is shown, so the
 * wording of a sentence never changes where the link leads. For the path "place", a record with id
 * 7 and the name "Faro Sur" ends in "faro-sur-7". The name is shown when text is left out. An
 * empty string would not trigger that default and would leave a link without words.
 */
const link = (path: string, { id, name }: { id: number; name?: unknown }, text = String(name)) =>
  `<a href="/${path}/${slug(String(name))}-${id}">${text}</a>`;
/**
 * Looks the record up by position, so destinies must be ordered by id from 1 without gaps. A wrong
 * order would link to another destination without any error, while an id beyond the end throws as
 * soon as the module loads.
 */
const destiny = (id: number, text?: string) => link('destiny', destinies[id - 1], text);
/**
 * Relies on the same order in places. Without a text, the sentence around the link has to fit the
 * place's full name, including its gender in Spanish.
 */
const place = (id: number, text?: string) => link('place', places[id - 1], text);

/**
 * Hands out ids by position: the first name gets 4 and the last gets 18. The order of the names is
 * therefore data, and swapping two of them swaps the authors of their posts and comments. A
 * sixteenth name would be undefined unless the length grows as well, and its id would then be 19,
 * which the next list already uses.
 */
const [irene, julian, noelia, marcos, elena, ana, valeria, tomas, luis, lucia, diego, carmen, andres, paula, oscar] =
  Array.from({ length: 15 }, (_, index) => index + 4);
/**
 * Continues with ids 19 to 25. New authors can be added at the end of this list without moving
 * others, if the length is raised with them.
 */
const [beatriz, hugo, clara, mateo, sofia, ruben, daniela] = Array.from({ length: 7 }, (_, index) => index + 19);

/** Newest first. */
export const news: News[] = [
  {
    author: lucia,
    hoursAgo: 1,
    about: destiny(2),
    content: `<p>Tres días en Cartagena y ya no quiero volver a casa. Lo mejor, la ${place(4, 'plaza de los Naranjos')} un jueves por la noche: todo el barrio baila. 💃</p>`,
    pictures: ['Cartagena, casco viejo', 'Plaza con fiesta', 'Murallas al atardecer'],
    comments: [
      [
        luis,
        0.8,
        '¡Qué envidia! ¿Dónde se quedaron?',
        [
          [
            lucia,
            0.7,
            'En una casa pequeña junto a la muralla. Te paso el nombre por el chat.',
            [[luis, 0.6, '¡Gracias! Vamos en marzo.']],
          ],
          [ana, 0.5, 'Yo también lo quiero 😄'],
        ],
      ],
      [carmen, 0.4, 'Prueben el dulce de coco de la esquina, junto a la fuente.'],
      [diego, 0.3, '¿Hace mucho calor para ir con niños?'],
    ],
  },
  {
    author: valeria,
    hoursAgo: 3,
    about: destiny(8),
    content: `<p>Consejo de la casa para <b>Tulum</b>: al ${place(15)} vayan antes de las nueve.</p><ul><li>El sol entra justo a esa hora</li><li>No hay grupos todavía</li><li>El agua está igual de fría todo el día</li></ul>`,
    pictures: ['Cenote Luz de Luna'],
    comments: [[sofia, 2, 'Confirmo. A las once ya no se podía ni flotar.']],
  },
  {
    author: ana,
    hoursAgo: 8,
    content:
      '¿Alguien ha hecho la ruta de los lagos en otoño?\nPensamos ir con dos niñas y no sabemos si hace demasiado frío.',
    comments: [
      [
        oscar,
        7,
        'En abril fuimos con abrigo ligero y bien. Por la noche, estufa.',
        [[ana, 6, 'Perfecto, eso nos anima.']],
      ],
      [tomas, 5, 'Desde Salta organizamos una salida con cabañas para familias. Si quiere, le escribo.'],
    ],
  },
  {
    author: diego,
    hoursAgo: 14,
    about: destiny(5),
    content: '<p>Primera ola de mi vida a los 47 años. La segunda me devolvió a la playa sin preguntar. 🏄</p>',
    pictures: ['Olas para surf en Máncora', 'Playa de Máncora'],
    comments: [[mateo, 12, '¡Nunca es tarde!']],
  },
  {
    author: carmen,
    hoursAgo: 26,
    about: destiny(3),
    content: `<p>Valparaíso a pie, en un día:</p>
      <p><b>Mañana.</b> Suba en ascensor al cerro Alegre y baje por la ${place(6)}, leyendo los versos de cada peldaño. Hay ciento veinte, así que conviene llevar agua.</p>
      <p><b>Mediodía.</b> El mercado del puerto. Pida lo que estén comiendo los de al lado y comparta mesa: siempre hay alguien con una historia de temporales.</p>
      <p><b>Tarde.</b> El ${place(5)}. La lámpara se enciende al ponerse el sol y durante un rato la bahía entera se queda callada.</p>
      <p><b>Noche.</b> Un café con música en vivo. No hace falta reservar entre semana, pero sí guardar fuerzas: la vuelta es cuesta arriba.</p>
      <p>Lleve zapatos cómodos, una chaqueta para el viento y la cámara vacía. Y si se pierde, mejor: todas las calles acaban en una vista.</p>`,
    pictures: ['Valparaíso, los cerros', 'Escalera de los Poetas', 'Faro Viejo'],
    comments: [
      [clara, 25, 'Lo imprimo y me lo llevo. ¡Gracias!'],
      [ruben, 20, 'Faltan los murales, que son medio viaje.', [[carmen, 19, 'Para esos hace falta otro día 😅']]],
    ],
  },
  {
    author: luis,
    hoursAgo: 31,
    about: destiny(10),
    content: `<p>La ${place(19)} suena de verdad. Me llevé la flauta y me contestó la montaña.</p>`,
    pictures: ['Quebrada de las Flautas'],
  },
  {
    author: paula,
    hoursAgo: 40,
    content:
      '<p>Busco compañeros de viaje para Punta Cana la primera semana de febrero. Somos dos, tranquilas y madrugadoras.</p>',
    comments: [[daniela, 38, '¡Me apunto! Le escribo.']],
  },
  {
    author: tomas,
    hoursAgo: 49,
    about: destiny(10),
    content:
      '<p>Ya hay fechas para la vendimia en los valles: dos noches en finca, cata y paseo a caballo. Grupos de ocho como mucho.</p>',
    pictures: ['Viñedos de los valles', 'Una cata de vino'],
    comments: [[hugo, 47, '¿Aceptan perros?', [[tomas, 46, 'En la finca, sí. A caballo, no 🙂']]]],
  },
  {
    author: irene,
    hoursAgo: 60,
    about: destiny(6),
    content:
      '<p>Con niños pequeños, mejor el lado del arrecife: el agua no pasa de la rodilla y se ven peces sin gafas.</p>',
    pictures: ['Arrecife Coral Rosa'],
  },
  {
    author: julian,
    hoursAgo: 71,
    content:
      '<p>El tren de montaña vuelve a salir los domingos. Ventanilla izquierda a la ida, derecha a la vuelta.</p>',
    comments: [[noelia, 70, 'El mejor dato de la semana.']],
  },
  {
    author: sofia,
    hoursAgo: 83,
    about: destiny(7),
    content: `<p>Ceviche en el ${place(14)} a las diez de la mañana. No me juzguen.</p>`,
    pictures: ['Mercado del malecón'],
    comments: [[andres, 82, 'A las diez ya es tarde.']],
  },
  {
    author: marcos,
    hoursAgo: 96,
    about: destiny(4),
    content: '<p>Vimos salir a las tortugas. Nadie habló durante una hora.</p>',
    pictures: ['Bahía del Carey de noche'],
  },
  {
    author: elena,
    hoursAgo: 110,
    content: '<p>¿Qué libro se llevan a la playa este verano?</p>',
    comments: [
      [beatriz, 109, 'Uno corto, que luego me duermo.'],
      [clara, 108, 'El que encuentre en el hotel.'],
    ],
  },
  {
    author: ana,
    hoursAgo: 130,
    about: destiny(1),
    content:
      '<p>Varadero a las seis de la mañana: la playa entera para nosotros y un señor que pescaba con sombrero de gala.</p>',
    pictures: ['Playa de Varadero'],
    comments: [[lucia, 128, 'Esa foto merece un marco.']],
  },
  {
    author: hugo,
    hoursAgo: 150,
    about: destiny(9),
    content: `<p>El ${place(18)} con luz de tarde. La escalera nueva es un alivio.</p>`,
    pictures: ['Cenote del Norte'],
  },
  {
    author: clara,
    hoursAgo: 170,
    content: '<p>Perdí la maleta y gané una semana ligera. De verdad: no hacía falta casi nada.</p>',
    comments: [[julian, 168, 'Lo mismo me pasó en Lima. Desde entonces, solo mochila.']],
  },
  {
    author: mateo,
    hoursAgo: 195,
    about: destiny(12),
    content: '<p>Cuatro volcanes, tres lagos y un termo de mate. No hizo falta plan.</p>',
    pictures: ['Volcán y lago', 'Bosque de arrayanes'],
  },
  {
    author: valeria,
    hoursAgo: 220,
    content:
      '<p>Abrimos las salidas de Semana Santa. Si viajan con personas mayores, pregunten por los hoteles sin escaleras.</p>',
  },
  {
    author: ruben,
    hoursAgo: 250,
    about: destiny(11),
    content: `<p>En el ${place(22)} me enseñaron tres acordes. Ya soy de la orquesta.</p>`,
    pictures: ['Patio con música de son'],
  },
  {
    author: noelia,
    hoursAgo: 290,
    content: '<p>Viajar sola la primera vez: reserve la primera noche y deje libres las demás.</p>',
    comments: [[paula, 288, 'Y lleve una linterna pequeña.']],
  },
  {
    author: oscar,
    hoursAgo: 340,
    about: destiny(5),
    content: '<p>Ballenas a las nueve, siesta a las once. Agosto bien organizado.</p>',
    pictures: ['Ballenas desde la punta'],
  },
  {
    author: daniela,
    hoursAgo: 400,
    content: '<p>Recomiendo mirar el mapa después del viaje, no antes.</p>',
  },
];
