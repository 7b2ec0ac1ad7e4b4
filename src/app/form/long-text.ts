import { readMarkup } from '../core/lists/markup';

/** What stands within a line; everything else has lines of its own. */
const inline = 'a, abbr, b, code, em, font, i, img, label, mark, s, small, span, strike, strong, sub, sup, u';

/** Marks elements out of which something was deleted. */
const touched = 'data-touched';

/**
 * The places in markup behind which a sign can be typed: the beginning, then one node for each sign of its text. A line
 * begins with a `br` or with an empty text.
 */
function readPlaces(body: HTMLElement): ChildNode[] {
  const places: ChildNode[] = [];
  let breaks: ChildNode[] = [];
  let isNewBlock = true;
  let blank: Text | undefined;

  const readSign = (sign: Text) => {
    if (sign.data === ' ') return void (blank ??= sign);
    if (isNewBlock) {
      const beginning = new Text();
      sign.before(beginning);
      places.push(beginning);
    } else if (breaks.length) places.push(...breaks);
    else if (blank) places.push(blank);
    places.push(sign);
    breaks = [];
    isNewBlock = false;
    blank = undefined;
  };
  const read = (node: ChildNode) => {
    if (node instanceof Text) {
      const signs = node.data
        .replace(/[ \t\r\n]+/g, ' ')
        .split('')
        .map((sign) => new Text(sign));
      node.replaceWith(...signs);
      signs.forEach(readSign);
    } else if (node instanceof HTMLBRElement) breaks.push(node);
    else if (node instanceof Element && !node.matches('script, style')) {
      const isBlock = !node.matches(inline);
      isNewBlock ||= isBlock;
      [...node.childNodes].forEach(read);
      isNewBlock ||= isBlock;
    }
  };
  [...body.childNodes].forEach(read);
  if (places.length) return places;
  const beginning = new Text();
  body.append(beginning);
  return [beginning];
}

const isBreak = (place: ChildNode) => !place.textContent;

/** A text as a form edits it, without a tag in sight. Of markup all stays but what the user changes. */
export class LongText {
  typed: string;
  private readonly body?: HTMLElement;
  private readonly places: ChildNode[] = [];

  constructor(stored: string) {
    this.typed = stored;
    this.body = readMarkup(stored);
    if (!this.body) return;
    this.places = readPlaces(this.body);
    this.typed = this.places
      .map((place) => (isBreak(place) ? '\n' : place.textContent))
      .join('')
      .slice(1);
  }

  /** To be told of each change: of two at once, what lies between them counts as typed anew. */
  type(typed: string): void {
    const { typed: before } = this;
    const shorter = Math.min(before.length, typed.length);
    // The end first: a new line belongs to the one above.
    let end = 0;
    while (end < shorter && before.at(-1 - end) === typed.at(-1 - end)) end++;
    let start = 0;
    while (start < shorter - end && before[start] === typed[start]) start++;
    this.typed = typed;
    if (this.body) this.replace(start, before.length - end, typed.slice(start, typed.length - end));
  }

  /** What the server stores. */
  store(): string {
    if (!this.body) return this.typed;
    const body = this.body.cloneNode(true) as HTMLElement;
    body.normalize();
    for (const element of [...body.querySelectorAll(`[${touched}]`)].reverse()) {
      element.removeAttribute(touched);
      removeEmpty(element, body);
    }
    return body.innerHTML;
  }

  private replace(start: number, end: number, text: string): void {
    const signs = text.split('').map((sign) => (sign === '\n' ? document.createElement('br') : new Text(sign)));
    const removed = this.places.splice(start + 1, end - start, ...signs);
    const following = this.places.slice(start + 1 + signs.length);
    const restOfLine = following.slice(0, following.findIndex(isBreak) >>> 0);

    let before = this.places[start];
    // The line below a link is no link.
    if (text.startsWith('\n') && !restOfLine.length) {
      while (before.parentElement!.matches(inline)) before = before.parentElement!;
    }
    // Without the break between them, two blocks are one line.
    const isJoined = removed.some((place) => place instanceof Text && isBreak(place));
    const moved = isJoined ? restOfLine : [];
    for (const place of [...removed, ...moved]) place.parentElement!.setAttribute(touched, '');
    for (const place of removed) place.remove();
    before.after(...signs, ...moved);
  }
}

/** Nothing is left of a list whose last entry was deleted. */
function removeEmpty(element: Element, body: HTMLElement): void {
  const { parentElement } = element;
  if (element === body || element.hasChildNodes() || !parentElement) return;
  element.remove();
  removeEmpty(parentElement, body);
}
