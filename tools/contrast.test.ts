import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const [light, dark] = [...readFileSync('src/theme/variables.css', 'utf8').matchAll(/^body[^{]*{([^}]*)}/gm)].map(
  ([, block]) =>
    Object.fromEntries([...block.matchAll(/--([\w-]+): (#\w{6});/g)].map(([, name, value]) => [name, value])),
);

/** Relative luminance, as WCAG 2 defines it. */
function luminance(color: string): number {
  const [red, green, blue] = [1, 3, 5].map((start) => {
    const part = parseInt(color.slice(start, start + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(one: string, other: string): number {
  const [dim, bright] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (bright + 0.05) / (dim + 0.05);
}

test.each(Object.entries({ light, dark }))(
  'texts of the %s theme have enough contrast on its backgrounds',
  (_, colors) => {
    const names = Object.keys(colors).filter((name) => `${name}-contrast` in colors);
    expect(names).toHaveLength(10);
    const pairs = [
      ...names.map((name) => [name, `${name}-contrast`]),
      ...[...names.filter((name) => name !== 'ion-color-light'), 'ion-text-color', 'app-muted'].flatMap((name) => [
        [name, 'ion-background-color'],
        [name, 'ion-card-background'],
      ]),
    ];
    const dim = pairs.filter(([text, ground]) => contrast(colors[text], colors[ground]) < 4.5);
    expect(dim).toEqual([]);
  },
);

test('the text of each badge has enough contrast', () => {
  const badges = readFileSync('src/theme/badges.css', 'utf8').matchAll(/--background: (.*);\s+--color: (.*);/g);
  const contrasts = [...badges].map(([, ground, text]) => contrast(text, ground));
  expect(contrasts).toHaveLength(11);
  expect(Math.min(...contrasts)).toBeGreaterThanOrEqual(4.5);
});
