/*
 * Checks that the demo's translated texts have English versions, and lists the sentences that lack
 * one.
 */
import { expect, test } from 'vitest';
import { definitions } from '.';
import { sentencesOf, translateSentence } from './english';
import { destinies } from './geography';
import { lodgings } from './lodgings';
import { rentHouses } from './rent-houses';

test('each text of a translated field has an English one', () => {
  const names = new Set<unknown>([...destinies, ...lodgings, ...rentHouses].map(({ name }) => name));
  const texts = definitions.flatMap(({ translated = [], records = [] }) =>
    records.flatMap((record) => translated.map((field) => record[field])),
  );
  // Place and lodging names are exempt, as are texts without a lowercase letter, such as empty
  // ones. The rest is split because translations are looked up by sentence.
  const missing = [...new Set(texts)]
    .filter((text) => !names.has(text) && /\p{Ll}/u.test(String(text || '')))
    .flatMap((text) => sentencesOf(String(text)))
    .filter((sentence) => translateSentence(sentence) === undefined);
  expect(missing).toEqual([]);
});
