// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { drawPicture } from './draw-picture';
import { kinds, views } from './motifs';
import { Random } from './random';
import { createScene } from './scene';

/**
 * Motifs return a bare run of elements, and an XML parser accepts a document only with a single
 * root, so they are wrapped before the check.
 */
const sheet = (content: string): string => `<svg xmlns="http://www.w3.org/2000/svg">${content}</svg>`;

/** Finds invalid markup and numbers, large pictures, and duplicate ids, which mix up the colours of gradients. */
function faults(picture: string): string[] {
  // The parser doesn't throw on broken markup but returns a document with a parsererror element,
  // which is looked for below.
  const page = new DOMParser().parseFromString(picture, 'image/svg+xml');
  const ids = [...page.querySelectorAll('[id]')].map(({ id }) => id);
  return [
    ...[...page.querySelectorAll('parsererror')].map((error) => error.textContent),
    ...ids.filter((id, index) => ids.indexOf(id) < index),
    ...(/NaN|undefined|Infinity|\de-\d/.exec(picture) ?? []),
    ...(picture.length < 6000 ? [] : [`${picture.length} bytes`]),
  ];
}

describe('drawPicture', () => {
  // A motif can stand in several lists, as van does, and the set makes sure that it is tested
  // once.
  const motifs = new Set([...Object.values(kinds).flat(), ...views].map(([motif]) => motif));

  // A function without a name of its own is listed as vehicle, and that word then also goes into
  // its seeds.
  it.each([...motifs].map((motif) => [motif.name || 'vehicle', motif] as const))(
    'draws a valid and small SVG of %s',
    (name, motif) => {
      // Five fixed seeds reach different random choices, yet a failure can be repeated.
      for (let id = 0; id < 5; id++) {
        expect(faults(sheet(motif(createScene(new Random(`${name}/${id}`)))))).toEqual([]);
      }
    },
  );

  it.each([
    ['travel.agency', 'image'],
    ['res.partner', 'image_small'],
    ['res.partner', 'cover_image'],
    ['res.country', 'image'],
    ['payment.acquirer', 'image'],
  ])('draws %s %s for any name, differently for each record', (model, field) => {
    // Brackets, an ampersand and quotes would break the markup if the name were copied into it.
    // The agency's logo takes just the capitals, here ÑÁ.
    const draw = (id: number) => drawPicture({ model, id, field, name: '<Ñandú> & "Áurea"' })!;
    expect(faults(draw(1))).toEqual([]);
    expect(draw(1)).toBe(draw(1));
    // Two ids may happen to get equal pictures, so the test asks for more than one result and not
    // for six.
    expect(new Set([1, 2, 3, 4, 5, 6].map(draw)).size).toBeGreaterThan(1);
  });

  // Zero counts as not given, and a missing side follows from the sheet's ratio of 2 to 1. When
  // both sides are given they are kept, even if they form a square.
  it.each([
    [{}, '720', '360'],
    [{ height: 100 }, '200', '100'],
    [{ width: 0, height: 100 }, '200', '100'],
    [{ width: 140, height: 0 }, '140', '70'],
    [{ width: 48, height: 48 }, '48', '48'],
  ])('turns the requested size %j into %s × %s', (size, width, height) => {
    const picture = drawPicture({ model: 'travel.place', id: 1, field: 'image', ...size });
    expect(picture).toContain(`width="${width}" height="${height}"`);
  });

  it('draws no picture for some records, but one for each destination of the home page', () => {
    const has = (model: string, id: number) => drawPicture({ model, id, field: 'image' }) !== undefined;
    // Ids ending in 9 have no picture, but the first 12 destinies are exempt.
    expect([has('travel.place', 9), has('travel.place', 10), has('travel.destiny', 9)]).toEqual([false, true, true]);
  });
});
