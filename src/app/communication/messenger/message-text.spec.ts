import { removeHTMLInfo } from './message-text';

it.each([
  ['<p>a <b>b</b> c</p>', 'a b c'],
  ['<p>a</p><p>b<br>c</p>', 'a\nb\nc'],
  ['<p>x &lt;b&gt; &amp;lt; y</p>', 'x <b> &lt; y'],
  ['<p>&lt;img src=x onerror=alert(1)&gt;</p>', '<img src=x onerror=alert(1)>'],
  ['1 < 2 &amp; 3', '1 < 2 & 3'],
  [false as const, ''],
])('shows %j as %j', (body, text) => expect(removeHTMLInfo(body)).toBe(text));
