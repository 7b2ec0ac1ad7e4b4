/*
 * Turns the kind and the Spanish name of a record into the function that draws it. The kind
 * selects a list, the name is tested against its patterns from top to bottom, and the first hit
 * decides, so the order of the entries is part of the logic. A list with a default ends in an
 * entry without a pattern; in the others, a name without a hit gets a random motif. Nothing is
 * drawn here, as the caller runs the function it gets back.
 */
import * as activities from './activities';
import { bay, beach, lighthouse, reef, ruins, sailing, whales } from './coasts';
import { cenote, desert, forest, jungle, lake, peaks, vineyard } from './lands';
import { Random } from './random';
import { Motif } from './scene';
import { cabins, house, mansion, resort, room } from './stays';
import { fiesta, fortress, hillside, oldTown, promenade, skyline } from './towns';
import { coach, compact, convertible, offRoad, parkedCar, plane, saloon, van } from './vehicles';

/** Motifs with words that select them: the first match in a name wins. A motif without words always matches. */
type Motifs = [motif: Motif, words?: RegExp][];

/**
 * The word boundaries matter: without them, catamarán would select wine and persona would select
 * music.
 */
const doings: Motifs = [
  [whales, /ballena/i],
  [activities.surfing, /surf|\bolas?\b/i],
  [activities.diving, /buce|arrecife|coral/i],
  [activities.kayak, /kayak|remo|laguna|arrayán/i],
  [activities.cycling, /bici/i],
  [activities.birdwatching, /colibr/i],
  [activities.cooking, /cocina|marisco|sabor/i],
  [activities.wine, /vino|\bcata\b/i],
  [activities.music, /música|trova|\bson\b|soneros|baile/i],
  [activities.weaving, /tejer|telar|artesan/i],
  [activities.printing, /grabado|murales|taller/i],
  [activities.fishing, /pesca/i],
  [activities.yoga, /yoga|descanso/i],
  [activities.hiking, /caminata|sendero|trekking/i],
];

/**
 * Specific places stand before general ones, so a malecón by the mar becomes a promenade and not a
 * beach. This list also serves kinds that have no list of their own.
 */
export const views: Motifs = [
  [cenote, /cenote|cueva/i],
  [ruins, /ruina|templo|tulum/i],
  [lighthouse, /faro|salinas|chocolatera/i],
  [lake, /lago|volc/i],
  [forest, /bosque|arrayán|jardín/i],
  [sailing, /velero|cayos/i],
  [whales, /ballena/i],
  [reef, /arrecife|coral/i],
  [vineyard, /viñedo|valles|algarrobo/i],
  [desert, /salta\b|quebrada/i],
  [hillside, /valparaíso|cerro|puerto de|escalera|ascensor/i],
  [promenade, /malecón|mercado|muelle|máncora/i],
  [fortress, /fort|muralla|baluarte/i],
  [mansion, /convento|claustro|patio/i],
  [parkedCar, /santiago/i],
  [fiesta, /plaza|pueblo/i],
  [oldTown, /cartagena|valladolid|casco|vieja/i],
  [bay, /bahía|puerto escondido|carey|balcón/i],
  [jungle, /selva|laguna|río/i],
  [beach, /playa|varadero|punta cana|arena|mar\b|familia/i],
  [peaks, /sierra|nevado|cumbre/i],
  [skyline, /ciudad|madrid|noche/i],
];

/**
 * The resort matches every name and has to stay last, or the entries after it would be out of
 * reach.
 */
const lodgings: Motifs = [
  [cabins, /cabaña|refugio|lago|volcán/i],
  [mansion, /casa|posada|hostal|hacienda|finca|campanas|patio|baluarte|valle/i],
  [resort],
];

const shuttles: Motifs = [
  [coach, /\bbus\b|autobús|línea/i],
  [van, /van\b|furgoneta/i],
  [saloon, /coche/i],
];

/**
 * Activities come before views where both are joined, so a laguna in a tour's name gives the
 * kayak, although views would give the jungle.
 */
export const kinds: Record<string, Motifs> = {
  lodging: lodgings,
  package: [...doings, ...views],
  tour: [...doings, ...views],
  activity: [...doings, ...views],
  assistance: [
    [activities.luggage, /equipaje|espera/i],
    [activities.documents, /documento|trámite/i],
    [activities.reception],
  ],
  transport: shuttles,
  transfer: shuttles,
  regular: [[coach]],
  rental_car: [
    [compact, /compacto|eléctrico/i],
    [offRoad, /todoterreno/i],
    [convertible, /descapotable/i],
    [van, /furgoneta|camper|familiar/i],
    [saloon, /sedán/i],
  ],
  rent_house: [[house]],
  flight: [[plane]],
  room: [[room]],
};

/**
 * The random pick happens just when nothing matches, and it uses up a value that the scene would
 * otherwise get. The patterns have no g flag, so a test leaves no state behind for the next call.
 */
export function chooseMotif(random: Random, name = '', kind = ''): Motif {
  const motifs = kinds[kind] ?? views;
  return (motifs.find(([, words]) => !words || words.test(name)) ?? random.pick(motifs))[0];
}
