import { escapeHtml } from './escape-html';

/** A name in angle brackets, as mail addresses stand there, is no markup. */
const isKnown = (element: Element) => !(element instanceof HTMLUnknownElement) && /^[a-z0-9]+$/i.test(element.tagName);

/** Nothing of it runs or loads. */
export function parseMarkup(text: string): HTMLElement {
  return new DOMParser().parseFromString(`<body>${text}`, 'text/html').body;
}

/** Reads a text of which nobody knows whether it has markup; undefined when it has none. */
export function readMarkup(text: string): HTMLElement | undefined {
  // Whoever types "<a confirmar>" closes nothing.
  if (!/<\/[a-z]|<(br|hr|img)\b/i.test(text)) return undefined;
  const body = parseMarkup(text);
  return [...body.querySelectorAll('*')].some(isKnown) ? body : undefined;
}

/** What somebody has typed, as markup that shows it like that. */
export function toMarkup(typed: string): string {
  return escapeHtml(typed).replace(/\n/g, '<br>');
}
