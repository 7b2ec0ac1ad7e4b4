/*
 * Checks the real emoji table through its page count, its total, its joined emojis and a few
 * places.
 */
import { EmojiProvider } from './emoji-provider';

it('splits the emojis into pages, keeps their order and leaves joined ones whole', () => {
  const pages = new EmojiProvider().getEmojis();
  const emojis = pages.flat();
  const joined = emojis.filter((emoji) => emoji.includes('\u200d')).length;
  // 291 emojis fill nine pages of 30 and leave 21 for the tenth. One emoji is in the table twice,
  // at places 120 and 128, so the set has 290.
  expect([pages.length, emojis.length, joined, new Set(emojis).size]).toEqual([10, 291, 82, 290]);
  expect([1, 31, 120, 128, 291].map((place) => emojis[place - 1])).toEqual(['😀', '😏', '🖖', '🖖', '☂️']);
});
