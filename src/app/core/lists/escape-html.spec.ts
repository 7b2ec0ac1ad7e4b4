/*
 * Checks `escapeHtml` by letting the browser parse its result.
 */
import { escapeHtml } from './escape-html';

it('leaves nothing that HTML could read as its own', () => {
  const div = document.createElement('div');
  const text = `<b title="x">'Tom' & "Ana"</b> &amp;`;
  // Covers both kinds of quotes and element content; "&amp;" must come back undecoded.
  div.innerHTML = `<i title="${escapeHtml(text)}" lang='${escapeHtml(text)}'>${escapeHtml(text)}</i>`;
  const { title, lang, textContent, children } = div.firstElementChild as HTMLElement;
  expect([title, lang, textContent, children.length]).toEqual([text, text, text, 0]);
});
