import { parseMarkup } from '../../core/lists/markup';

/** Converts the HTML of a message to plain text. Paragraphs and breaks become lines. */
export function removeHTMLInfo(body: string | false | null | undefined): string {
  const text = String(body || '')
    .replace(/<br\s*\/?>|<\/(p|div|li)>(?=\s*<)/gi, '\n')
    .replace(/<\/?[^>]+>/g, '')
    .replace(/\n+$/, '');
  return text.includes('&') ? parseMarkup(text.replace(/</g, '&lt;')).textContent : text;
}
