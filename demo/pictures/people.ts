/*
 * Builds a face as a string of SVG shapes, with each choice drawn from the Random passed in. The
 * same seed and name therefore give the same person, as long as the draws keep their number and
 * order: a new draw in the middle changes what follows it. bust fixes skin, hair and clothes first
 * and then stacks the shapes; portrait picks a background colour before it and puts the bust on
 * top.
 */
import { Random } from './random';
import { mix } from './scene';
import { box, disc, gradient, line, path, svg } from './svg';

const skins = ['#f7d3b5', '#eebd94', '#dba275', '#c08457', '#9a6440', '#6f4630'];
/**
 * The order matters: the three darkest stand first, because bust cuts the list to them for four of
 * the six skins.
 */
const hairs = ['#2a1d1a', '#3d2a22', '#5f3d28', '#8a5a34', '#c58f4e', '#a9452d'];
const greys = ['#b9b6b2', '#e6e2dc'];
const clothes = ['#e4665a', '#2f8f8b', '#f0ad3d', '#4a6fa8', '#8a5a9c', '#3f7a58', '#f4efe4', '#33455a'];
const backgrounds = ['#cfe8e4', '#fbe0c3', '#d9e3f6', '#f9d5d3', '#e7e0f3', '#dfeccb', '#ffe9b0'];

/** Matches Spanish women's names: those that end in "a", and some others. */
const feminine =
  /^\S*a(\s|$)|^(Abril|Beatriz|Belén|Carmen|Consuelo|Dolores|Inés|Irene|Isabel|Luz|Mercedes|Pilar|Raquel|Rocío|Sol)\b/i;

const [fringe, part, curls, crop, quiff, sides] = [
  'M60 92Q54 40 100 36Q146 40 140 92Q134 70 122 62Q92 70 76 60Q66 72 60 92',
  'M60 96Q52 38 100 35Q148 38 140 96Q140 66 114 52Q104 74 60 96',
  'M60 86a13 13 0 0 1-2-22a14 14 0 0 1 14-20a16 16 0 0 1 26-10a16 16 0 0 1 27 7a14 14 0 0 1 16 21a13 13 0 0 1-1 24q-2-18-14-24q-28 8-52 0q-12 8-14 24',
  'M61 86Q56 40 100 37Q144 40 139 86Q136 66 126 58Q100 52 74 58Q64 66 61 86',
  'M61 86Q56 50 74 46Q90 22 134 36Q146 52 139 86Q136 68 128 62Q104 64 84 54Q66 62 61 86',
  'M61 92Q56 70 64 60Q66 74 64 92zM139 92Q144 70 136 60Q134 74 136 92z',
];
const [long, bob, bun, tail, cloud] = [
  'M100 32Q48 32 50 92Q52 132 42 168H158Q148 132 150 92Q152 32 100 32',
  'M100 32Q50 32 50 88Q48 118 56 134H144Q152 118 150 88Q150 32 100 32',
  'M78 30a22 20 0 1 1 44 0a22 20 0 1 1-44 0',
  'M128 44Q176 50 164 104Q162 136 174 150Q140 146 142 104z',
  'M100 22a44 40 0 0 0-46 34a34 34 0 0 0-10 54a26 26 0 0 0 30 26h52a26 26 0 0 0 30-26a34 34 0 0 0-10-54a44 40 0 0 0-46-34',
];

/** Head and shoulders on a sheet of 200 × 200. */
export function bust(random: Random, name = ''): string {
  // Only the first word of the name counts, so "Pablo García" is not matched by the "a" of the
  // second word. Without a name a draw decides, which shifts the draws after it.
  const woman = name ? feminine.test(name) : random.chance();
  const skin = random.pick(skins);
  // mix reads two hex digits per channel, so colours given to it need the form with six digits;
  // "#fff" would yield NaN.
  const shade = mix(skin, '#7a2f2a', 0.28);
  const old = random.chance(0.16);
  // The first two skins can have any of the six hair colours, the others the first three. Old
  // people get a grey whatever their skin.
  const hair = random.pick(old ? greys : hairs.slice(0, skins.indexOf(skin) < 2 ? 6 : 3));
  const cloth = random.pick(clothes);
  // Women's pairs hold the hair behind the head and the hair over the forehead. Men get an empty
  // back, which draws nothing; crop and quiff are listed twice, so each has a chance of 2 in 7.
  const [back, front] = woman
    ? random.pick([
        [long, part],
        [long, fringe],
        [bob, part],
        [bob, fringe],
        [bun, part],
        [tail, part],
        [cloud, curls],
      ])
    : ['', random.pick([crop, crop, quiff, quiff, curls, part, sides])];
  const beard = !woman && random.chance(0.4);
  // Later shapes cover earlier ones: back hair, clothes, neck, face, then front hair and features.
  return [
    path(mix(hair, '#000000', 0.18), back),
    path(cloth, 'M18 204Q20 160 70 150Q100 164 130 150Q180 160 182 204z'),
    random.pick([
      path(mix(cloth, '#ffffff', 0.35), 'M70 150L100 186L130 150L138 154L104 204H96L62 154z'),
      line(mix(cloth, '#000000', 0.2), 4, 'M68 152Q100 184 132 152'),
      path(mix(cloth, '#1b2738', 0.45), 'M18 204Q20 160 66 151L92 204zM182 204Q180 160 134 151L108 204z'),
    ]),
    path(shade, 'M84 122H116V150Q100 172 84 150z'),
    path(skin, 'M84 140Q100 150 116 140V152Q100 172 84 152z'),
    disc(skin, 61, 94, 8) + disc(skin, 139, 94, 8),
    path(skin, 'M62 82Q62 42 100 42T138 82Q140 134 100 138Q60 134 62 82'),
    beard
      ? path(hair, 'M62 92Q66 108 80 106Q100 98 120 106Q134 108 138 92Q140 142 100 144Q60 142 62 92', 'opacity=".92"')
      : disc('#f2685f', 76, 109, 7, 'opacity=".16"') + disc('#f2685f', 124, 109, 7, 'opacity=".16"'),
    path(hair, front),
    line(mix(hair, '#2a1d1a', 0.4), 3, 'M76 82q8-5 15-1M109 81q7-4 15 1'),
    disc('#2b2430', 84, 93, 4) + disc('#2b2430', 116, 93, 4) + line('#fff', 2, 'M85 91h0M117 91h0'),
    line(shade, 2.5, 'M100 94q5 9-2 11'),
    random.chance(0.6)
      ? path(
          '#fff',
          'M86 115Q100 118 114 115Q110 127 100 127T86 115',
          beard ? '' : svg`stroke="${shade}" stroke-width="2"`,
        )
      : line(beard ? '#f3c4b0' : mix(shade, '#a8323c', 0.4), 3, 'M88 117Q100 127 112 117'),
    random.chance(0.22)
      ? line(
          '#33394a',
          2.5,
          'M72 93a12 11 0 1 0 24 0a12 11 0 1 0-24 0M104 93a12 11 0 1 0 24 0a12 11 0 1 0-24 0M96 91q4-3 8 0',
        )
      : '',
    woman && random.chance() ? disc('#f3c04b', 60, 106, 4) + disc('#f3c04b', 140, 106, 4) : '',
  ].join('');
}

export function portrait(random: Random, name?: string): string {
  const colour = random.pick(backgrounds);
  // The gradient's id must match the url(#back) of the box.
  return [
    gradient('back', mix(colour, '#ffffff', 0.35), mix(colour, '#5a6f9c', 0.18)),
    box('url(#back)', 0, 0, 200, 200),
    disc('#fff', 100, 104, 82, 'opacity=".35"'),
    bust(random, name),
  ].join('');
}
