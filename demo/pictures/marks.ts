/*
 * Builds the flat signs that stand in for a view: a company's seal, a flag, a payment symbol and a
 * QR code. Each result is the inside of an SVG for a sheet of fixed size, except for the QR code,
 * whose size depends on its text and is returned with it. Choices come from the Random passed in,
 * and the brand colours are shared by seals and payment symbols. Names steer the drawing but are
 * not copied as they are: a seal shows their capitals, and a payment symbol depends on words found
 * in them.
 */
import { encode } from 'uqr';
import { Random } from './random';
import { mix } from './scene';
import { box, disc, gradient, line, path, svg } from './svg';

/**
 * Each pair holds the main colour and its accent. Changing the number of pairs can change the
 * colours of existing records, because the pick is made among all of them.
 */
const brands = [
  ['#0f6f78', '#f6c453'],
  ['#e2583e', '#ffe1b3'],
  ['#27477a', '#f29e4c'],
  ['#2f7d57', '#f4e3a1'],
  ['#7a3b69', '#f7b5a5'],
  ['#d9912b', '#fff3d6'],
  ['#1f8fb0', '#ffd9a0'],
  ['#b23a55', '#fbd3c3'],
];

/**
 * Takes the first two capitals wherever they stand, accented ones included, so Viajes del Sur
 * gives VS. A name without capitals gives an empty string, since match returns null. Characters
 * with a meaning in markup are not capitals and drop out here.
 */
const initials = (name: string): string => (name.match(/\p{Lu}/gu) ?? []).slice(0, 2).join('');

/** A company's initials above an emblem, on a sheet of 200 × 200. */
export function logo(random: Random, name = ''): string {
  const [main, accent] = random.pick(brands);
  const dark = mix(main, '#10203a', 0.4);
  // All variants are built before one is picked. They reach beyond the round seal and rely on its
  // clip path to cut them off.
  const emblem = random.pick([
    path(accent, 'M20 138Q40 118 60 138T100 138T140 138T180 138V200H20z') +
      path(dark, 'M20 158Q40 140 60 158T100 158T140 158T180 158V200H20z'),
    path(accent, 'M10 190L70 126L100 154L136 112L196 190z') + path(dark, 'M10 200L60 156L96 184L140 146L196 200z'),
    disc(accent, 100, 176, 38) + path(dark, 'M10 166Q100 146 190 166V200H10z'),
    path(accent, 'M100 200Q50 186 46 132Q92 134 100 170Q108 134 154 132Q150 186 100 200') +
      line(dark, 4, 'M100 196Q88 160 62 146M100 196Q112 160 138 146'),
    path(accent, 'M100 122L112 156L150 166L112 176L100 200L88 176L50 166L88 156z') + disc(dark, 100, 166, 7),
  ]);
  // The group opened in the third entry stays open until the closing tag after the emblem, so
  // these entries must keep their order. The white ring follows outside the group, because the
  // clip path has the same radius and would cut off the outer half of its stroke.
  return [
    gradient('brand', mix(main, '#ffffff', 0.12), main),
    box('url(#brand)', 0, 0, 200, 200),
    svg`<clipPath id="seal"><circle cx="100" cy="100" r="84"/></clipPath><g clip-path="url(#seal)">`,
    disc(dark, 100, 100, 84, 'opacity=".35"'),
    emblem,
    '</g>',
    svg`<circle cx="100" cy="100" r="84" fill="none" stroke="#fff" stroke-width="5"/>`,
    svg`<text x="100" y="110" text-anchor="middle" font-family="Georgia,serif" font-weight="700" font-size="68" fill="#fff">${initials(name)}</text>`,
  ].join('');
}

/** Equal horizontal bands. A colour that is given twice makes a wide one. */
const bands = (...colours: string[]): string =>
  colours.map((colour, index) => box(colour, 0, (index * 40) / colours.length, 60, 40)).join('');

/** Equal vertical bands. */
const posts = (...colours: string[]): string =>
  colours.map((colour, index) => box(colour, (index * 60) / colours.length, 0, 60, 40)).join('');

/** Flags by country id, on a sheet of 60 × 40. */
const flags: Record<number, string> = {
  10: bands('#74acdf', '#fff', '#74acdf') + disc('#f6b40e', 30, 20, 4),
  46: bands('#fff', '#d52b1e') + box('#0039a6', 0, 0, 20, 20) + path('#fff', 'M10 4l4 11L4 8h12L6 15z'),
  49: bands('#fcd116', '#fcd116', '#003893', '#ce1126'),
  51:
    bands('#002a8f', '#fff', '#002a8f', '#fff', '#002a8f') +
    path('#cf142b', 'M0 0L32 20L0 40z') +
    path('#fff', 'M11 13l4 13L4 18h14L7 26z'),
  61:
    path('#002d62', 'M0 0H60V40H0z') +
    path('#ce1126', 'M30 0H60V20H0V40H30z') +
    path('#fff', 'M26 0h8v16h26v8H34v16h-8V24H0v-8h26z'),
  63: bands('#fd0', '#fd0', '#034ea2', '#ed1c24') + disc('#8a6a3a', 30, 19, 5),
  68: bands('#aa151b', '#f1bf00', '#f1bf00', '#aa151b') + path('#aa151b', 'M14 15h8v7q-4 5-8 0z'),
  156: posts('#006847', '#fff', '#ce1126') + disc('#8a6a3a', 30, 20, 4),
  173: posts('#d91023', '#fff', '#d91023'),
};

export function flag(random: Random, id: number): string {
  const colour = (): string => random.pick(['#c8313e', '#1f5fa8', '#f2c230', '#2b8a57']);
  // Random values are drawn just for ids without an entry in the table: first the direction of the
  // stripes, then the two outer colours, which may turn out equal.
  return flags[id] ?? random.pick([bands, posts])(colour(), '#fff', colour());
}

/** The logo of a payment method, on a sheet of 120 × 80. */
export function payment(random: Random, name = ''): string {
  const [main, accent] = random.pick(brands);
  const card = path(main, 'M22 26Q22 20 28 20H92Q98 20 98 26V56Q98 62 92 62H28Q22 62 22 56z');
  const bank = path(
    main,
    'M60 14L96 32V37H24V32zM30 41h8v16h-8zM48 41h8v16h-8zM64 41h8v16h-8zM82 41h8v16h-8zM24 60H96V67H24z',
  );
  const notes =
    path(accent, 'M34 18H98V52H34z') +
    path(main, 'M22 28H88V62H22z') +
    disc('#fff', 55, 45, 10) +
    disc('#fff', 32, 45, 3) +
    disc('#fff', 78, 45, 3);
  // The first pattern that matches wins, so a name with both banc and efectivo gets the bank. Any
  // other name, or none, gets the card. Its dark stripe starts at 22 and is 76 wide, which is
  // exactly the width of the card.
  const symbol = /transfer|banc/i.test(name)
    ? bank
    : /efectivo|metálico/i.test(name)
      ? notes
      : card +
        path(accent, 'M30 42h14v10H30z') +
        box(mix(main, '#10203a', 0.5), 22, 27, 76, 8) +
        disc('#fff', 80, 50, 6, 'opacity=".9"') +
        disc(accent, 87, 50, 6, 'opacity=".9"');
  return box('#fff', 0, 0, 120, 80) + symbol;
}

/** A QR code with the margin that scanners need, after the width and height of its sheet. */
export function code(text = ''): [width: number, height: number, content: string] {
  // The border of 4 is part of both the rows and the size, so the coordinates below need no
  // offset.
  const { data, size } = encode(text, { border: 4 });
  // Each dark square is a line one unit long through the middle of its row, and the default stroke
  // width of 1 fills it out. The .5 is appended as text: column 2 in row 3 gives M2 3.5h1, which
  // covers 2 to 3 across and 3 to 4 down.
  const dots = data.map((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}.5h1` : '')).join(''));
  return [size, size, box('#fff', 0, 0, size, size) + svg`<path stroke="#111" d="${dots}"/>`];
}
