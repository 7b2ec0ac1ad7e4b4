/*
 * Checks that `LongText` splits a stored text into markup that it keeps and text that a form can
 * edit, and joins them again on storing.
 */
import { LongText } from './long-text';

describe('LongText', () => {
  it.each([
    [
      'plain text',
      'Ana <ana@correo.example>\n<a confirmar> 2 < 3',
      '',
      'Ana <ana@correo.example>\n<a confirmar> 2 < 3',
      'Bye\n< 5',
    ],
    ['lines', '<p>2 &lt; 3<br/>\n Bye</p>\n<p>Ana</p>', '', '2 < 3\nBye\nAna', '<p>Bye<br>&lt; 5</p>'],
    ['markup', '<p>A <b>list</b></p>', '<p>A <b>list</b></p>', '', '<p>A <b>list</b></p><p>Bye<br>&lt; 5</p>'],
  ])('lets %s be edited without tags, and loses nothing', (_, stored, kept, typed, after) => {
    const text = new LongText(stored);
    expect([text.kept, text.typed]).toEqual([kept, typed]);
    expect(text.store('Bye\n< 5')).toBe(after);
    // Clearing the input adds no empty paragraph: only the kept markup remains, if any.
    expect(text.store('')).toBe(kept);
  });
});
