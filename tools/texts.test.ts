import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { texts as en } from '../src/app/core/language/texts-en';
import { texts as es } from '../src/app/core/language/texts-es';

const sources = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.spec)\.(ts|html)$/.test(file))
  .map((file) => readFileSync(`src/app/${file}`, 'utf8'));

test('every text that the app asks for is there in both languages', () => {
  // What ends in "_" is only how several of them begin.
  const keys = new Set(sources.flatMap((source) => source.match(/(?<=['"`])[A-Z]+_\w*[^\W_](?=['"`])/g) ?? []));
  expect(keys.size).toBeGreaterThan(5);
  expect([...keys].filter((key) => !es[key] || !en[key])).toEqual([]);
});

test('both languages have the same keys with the same gaps to fill', () => {
  const gaps = (texts: Record<string, string>) =>
    Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, (text.match(/{{\s*\w+\s*}}/g) ?? []).sort()]));
  expect(gaps(en)).toEqual(gaps(es));
});
