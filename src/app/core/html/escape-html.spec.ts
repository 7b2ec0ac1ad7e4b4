/*
 * Checks by parsing that escaped text comes back from HTML unchanged.
 */
import { escapeHtml } from './escape-html';

it('shows special characters as text between tags and in quoted attributes', () => {
  const div = document.createElement('div');
  // Has all five escaped characters, and an entity that must stay as typed instead of turning into
  // a bare ampersand.
  const text = `<b title="x">'Tom' & "Ana"</b> &amp;`;
  div.innerHTML = `<i title="${escapeHtml(text)}" lang='${escapeHtml(text)}'>${escapeHtml(text)}</i>`;
  const { title, lang, textContent, children } = div.firstElementChild as HTMLElement;
  expect([title, lang, textContent, children.length]).toEqual([text, text, text, 0]);
});
