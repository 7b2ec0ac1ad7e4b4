/*
 * Feeds stored text through successive edits of one LongText, then compares the plain text and the
 * stored result. Each row holds the stored text, the text first shown, the values typed in order
 * and the final markup.
 */
import { LongText } from './long-text';

describe('LongText', () => {
  // The line breaks between the entries are not part of the shown text, and come back as single
  // spaces when stored. The image has no text either, but must survive every edit.
  const list =
    '<ul>\n <li>One <b>night</b></li>\n <li>Two &lt; 3</li>\n <li><a href="/x">Bye</a></li>\n</ul><img src="/a.png">';

  it.each([
    ['Ana <ana@correo.example>\n<a confirmar>', 'Ana <ana@correo.example>\n<a confirmar>', ['Ana <x>'], 'Ana <x>'],
    ['<p>2 &lt; 3<br/>\n Bye</p>\n<p>Ana</p>', '2 < 3\nBye\nAna', ['Bye\n< 5'], '<p>Bye<br>&lt; 5 </p> '],
    ['<p>Bye<br><br>Ana</p>', 'Bye\n\nAna', ['Bye\nAna'], '<p>Bye<br>Ana</p>'],
    ['<p>A <i>b</i></p><p>C</p>', 'A b\nC', ['A bC'], '<p>A <i>bC</i></p>'],
    ['<p><b>Bye</b></p>', 'Bye', ['', 'Ana'], '<p><b>Ana</b></p>'],
    ['<div><p><b>Bye</b></p></div>', 'Bye', [''], ''],
    // Successive changes at the start, in the middle and at the end.
    [
      list,
      'One night\nTwo < 3\nBye',
      ['One nights\nTwo < 3\nBye', 'One nights\nBye', 'One nights\nBye\n', 'One nights\nBye\n&', 'No nights\nBye\n&'],
      '<ul> <li>No <b>nights</b></li>  <li><a href="/x">Bye</a><br>&amp;</li> </ul><img src="/a.png">',
    ],
  ])('edits %s as plain text and keeps the markup of unchanged text', (stored, shown, changes, after) => {
    const text = new LongText(stored);
    expect(text.typed).toBe(shown);
    for (const typed of changes) text.type(typed);
    expect([text.typed, text.store()]).toEqual([changes.at(-1), after]);
  });
});
