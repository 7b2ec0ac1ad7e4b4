import { escapeHtml } from './escape-html';

/** Excludes texts in angle brackets that are not HTML, such as the mail address in "Ana <ana@correo.example>". */
const isKnown = (element: Element) => !(element instanceof HTMLUnknownElement) && /^[a-z0-9]+$/i.test(element.tagName);

/** Parses HTML without running its scripts or loading its pictures. */
export function parseMarkup(text: string): HTMLElement {
  return new DOMParser().parseFromString(`<body>${text}`, 'text/html').body;
}

/** Parses a text that may be HTML or plain; undefined if it is plain. */
export function readMarkup(text: string): HTMLElement | undefined {
  // Plain text such as "<a confirmar>" has no closing tag.
  if (!/<\/[a-z]|<(br|hr|img)\b/i.test(text)) return undefined;
  const body = parseMarkup(text);
  return [...body.querySelectorAll('*')].some(isKnown) ? body : undefined;
}

/** Converts typed text to HTML that looks the same. */
export function toMarkup(typed: string): string {
  return escapeHtml(typed).replace(/\n/g, '<br>');
}
