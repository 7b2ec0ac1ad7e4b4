import { parseMarkup } from '../../core/html/markup';

/** Typed texts, which the server only puts into a paragraph, and plain-text mails keep their line breaks. */
const isPlain = /^(<pre\b|(<p>)?[^<]*(<\/p>)?$)/i;
const blockTag = '</?(?:p|pre|div|ul|ol|li|table|tbody|tr|h\\d|blockquote)\\b[^>]*>';
const inlineTags = new RegExp(`(?!${blockTag}|<br)<[^>]+>`, 'gi');
/** Adjacent block tags begin one new line, also together with a break before them. */
const newLines = new RegExp(`( ?<br[^>]*>)?( ?${blockTag})+ ?| ?<br[^>]*> ?`, 'gi');

/** Converts the HTML of a message to plain text. Paragraphs and breaks become lines. */
export function removeHTMLInfo(body: string | false | null | undefined): string {
  const html = String(body || '').trim();
  const content = html.replace(inlineTags, '');
  const text = (isPlain.test(html) ? content : content.replace(/\s+/g, ' ')).replace(newLines, '\n');
  return (text.includes('&') ? parseMarkup(text.replace(/</g, '&lt;')).textContent : text).trim();
}
