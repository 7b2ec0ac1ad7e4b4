import { parseMarkup } from '../../core/lists/markup';

/** What people have written, without its markup: paragraphs and breaks become lines, all else is only text. */
export function removeHTMLInfo(body: string | false | null | undefined): string {
  const text = String(body || '')
    .replace(/<br\s*\/?>|<\/(p|div|li)>(?=\s*<)/gi, '\n')
    .replace(/<\/?[^>]+>/g, '')
    .replace(/\n+$/, '');
  return text.includes('&') ? parseMarkup(text.replace(/</g, '&lt;')).textContent : text;
}
