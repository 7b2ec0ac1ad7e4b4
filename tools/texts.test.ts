import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { texts as en } from '../src/app/core/language/texts-en';
import { texts as es } from '../src/app/core/language/texts-es';

const sources = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.spec)\.(ts|html)$/.test(file))
  .map((file) => readFileSync(`src/app/${file}`, 'utf8'));

test('every text key in the code has a text in both languages', () => {
  // A key that ends in "_" is only the common start of several keys.
  const keys = new Set(sources.flatMap((source) => source.match(/(?<=['"`])[A-Z]+_\w*[^\W_](?=['"`])/g) ?? []));
  expect(keys.size).toBeGreaterThan(5);
  expect([...keys].filter((key) => !es[key] || !en[key])).toEqual([]);
});

test('both languages have the same keys with the same placeholders', () => {
  const placeholders = (texts: Record<string, string>) =>
    Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, (text.match(/{{\s*\w+\s*}}/g) ?? []).sort()]));
  expect(placeholders(en)).toEqual(placeholders(es));
});
