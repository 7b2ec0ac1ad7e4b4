/*
 * Checks the conversion of message HTML to text: which line breaks survive, how block tags become
 * lines, and that entities are decoded exactly once, so an escaped tag ends up as visible text.
 */
import { removeHTMLInfo } from './message-text';

// Line breaks in the source stay in a single paragraph or a pre, but collapse to spaces in the
// indented mail.
it.each([
  ['<p>a <b>b</b> c</p>', 'a b c'],
  ['<p>a</p><p>b<br>c</p>', 'a\nb\nc'],
  ['<p>a\n\n  b</p>', 'a\n\n  b'],
  ['<pre>a\n\n<span>&gt; b\n&gt; c</span>\n</pre>', 'a\n\n> b\n> c'],
  [
    `<div>
        <div>
            <p>Dear Ana,</p>
            <p>your quotation <b>S42</b>
                <i>is ready</i>.<br></p>
        </div>
        <p><br></p>
        <table> <tr><td>Total</td> <td>$96</td></tr>
        </table>
    </div>`,
    'Dear Ana,\nyour quotation S42 is ready.\n\nTotal $96',
  ],
  ['<p>x &lt;b&gt; &amp;lt; y</p>', 'x <b> &lt; y'],
  ['<p>&lt;img src=x onerror=alert(1)&gt;</p>', '<img src=x onerror=alert(1)>'],
  ['1 < 2 &amp; 3', '1 < 2 & 3'],
  [false as const, ''],
])('shows %j as %j', (body, text) => expect(removeHTMLInfo(body)).toBe(text));
