/**
 * Turns shapes into SVG strings that can be joined to a picture. The svg tag does the work for the
 * helpers: it writes numbers below 12 in size with one decimal and larger ones as integers, so
 * 6.84 becomes 6.8 and 91.9 becomes 92. Strings pass through unchanged and unescaped, so numbers
 * inside a path are rounded only if that path was itself written with svg.
 */
const short = (value: number): string => String(+value.toFixed(Math.abs(value) < 12 ? 1 : 0));

/** Writes markup with rounded numbers and joins lists. */
export const svg = (markup: TemplateStringsArray, ...parts: (string | number | string[])[]): string =>
  String.raw(
    { raw: markup },
    ...parts.map((part) => (typeof part === 'number' ? short(part) : typeof part === 'string' ? part : part.join(''))),
  ).replace(/\s*\n\s*/g, ' ');

/**
 * Further attributes go into the tag as they are, such as opacity=".5".
 */
export const path = (fill: string, d: string, more = ''): string => svg`<path fill="${fill}" d="${d}" ${more}/>`;

export const line = (colour: string, width: number, d: string, more = ''): string =>
  svg`<path fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" d="${d}" ${more}/>`;

export const disc = (fill: string, x: number, y: number, radius: number, more = ''): string =>
  svg`<circle fill="${fill}" cx="${x}" cy="${y}" r="${radius}" ${more}/>`;

export const box = (fill: string, x: number, y: number, width: number, height: number, more = ''): string =>
  svg`<rect fill="${fill}" x="${x}" y="${y}" width="${width}" height="${height}" ${more}/>`;

/** Colours from top to bottom, to be used as `url(#id)`. */
export const gradient = (id: string, ...colours: string[]): string =>
  svg`<linearGradient id="${id}" x2="0" y2="1">${colours.map(
    (colour, index) => svg`<stop offset="${(index / (colours.length - 1)) * 100}%" stop-color="${colour}"/>`,
  )}</linearGradient>`;

/**
 * The content stays a list, which svg joins without commas.
 */
export const group = (transform: string, ...content: string[]): string =>
  svg`<g transform="${transform}">${content}</g>`;

/** Joins `count` drawings. */
export const repeat = (count: number, draw: (index: number) => string): string =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');
