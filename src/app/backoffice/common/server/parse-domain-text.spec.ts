/*
 * Checks that domains in Python syntax become arrays, that arrays pass through, and that anything
 * else throws.
 */
import { parseDomainText } from './parse-domain-text';

describe('parseDomainText', () => {
  // In the third case, `String.raw` keeps the backslashes for the parser, which must turn \xed
  // into "í" but leave the quoted (True) alone.
  it.each([
    [
      "[('id', 'in', [301, 302]), ('state', '!=', 'cancel')]",
      [
        ['id', 'in', [301, 302]],
        ['state', '!=', 'cancel'],
      ],
    ],
    ["['|', ('a', '=', False), (u'b', 'in', (-1, 2.5,)),]", ['|', ['a', '=', false], ['b', 'in', [-1, 2.5]]]],
    [String.raw`[('name', '=', 'O\'Hara (True), "Sur\xeda"\n')]`, [['name', '=', 'O\'Hara (True), "Suría"\n']]],
    [
      `[("name", "=", "it's"), ('day', '=', None)]`,
      [
        ['name', '=', "it's"],
        ['day', '=', null],
      ],
    ],
    [[['id', '=', 4]], [['id', '=', 4]]],
    ['[]', []],
  ])('reads %s', (text, domain) => {
    expect(parseDomainText(text as string)).toEqual(domain);
  });

  // The second and fifth texts become valid JSON, and fail only because a term has two parts or
  // the result is no array.
  it.each(["[('id', 'in', ids)]", "[('id', 'in')]", "[('id', '=', 4)", "{'id': 4}", 'False', ''])(
    'throws an error for the invalid domain %s',
    (text) => {
      expect(() => parseDomainText(text)).toThrow();
    },
  );
});
