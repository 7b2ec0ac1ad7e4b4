import { readMarkup } from '../core/html/markup';

/** Elements within a line. All other elements start a new line. */
const inline = 'a, abbr, b, code, em, font, i, img, label, mark, s, small, span, strike, strong, sub, sup, u';

/** Marks elements from which text was removed. */
const touched = 'data-touched';

/**
 * Splits the text of HTML into one node per character. Returns the nodes after which a character can be inserted: these
 * characters and, at the start of each line, a `br` or an empty text node.
 */
function readPlaces(body: HTMLElement): ChildNode[] {
  const places: ChildNode[] = [];
  let breaks: ChildNode[] = [];
  let isNewBlock = true;
  let blank: Text | undefined;

  const readCharacter = (character: Text) => {
    if (character.data === ' ') return void (blank ??= character);
    if (isNewBlock) {
      const beginning = new Text();
      character.before(beginning);
      places.push(beginning);
    } else if (breaks.length) places.push(...breaks);
    else if (blank) places.push(blank);
    places.push(character);
    breaks = [];
    isNewBlock = false;
    blank = undefined;
  };
  const read = (node: ChildNode) => {
    if (node instanceof Text) {
      const characters = node.data
        .replace(/[ \t\r\n]+/g, ' ')
        .split('')
        .map((character) => new Text(character));
      node.replaceWith(...characters);
      characters.forEach(readCharacter);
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

/** Lets a form edit HTML as plain text. The markup around unchanged text is kept. */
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

  /** Call it after each change. Two changes at once also replace the text between them, which loses its markup. */
  type(typed: string): void {
    const { typed: before } = this;
    const shorter = Math.min(before.length, typed.length);
    // Compare the ends first, so that a new line is added to the element above it.
    let end = 0;
    while (end < shorter && before.at(-1 - end) === typed.at(-1 - end)) end++;
    let start = 0;
    while (start < shorter - end && before[start] === typed[start]) start++;
    this.typed = typed;
    if (this.body) this.replace(start, before.length - end, typed.slice(start, typed.length - end));
  }

  /** The edited text, as HTML if the stored one was HTML. */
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
    const characters = text
      .split('')
      .map((character) => (character === '\n' ? document.createElement('br') : new Text(character)));
    const removed = this.places.splice(start + 1, end - start, ...characters);
    const following = this.places.slice(start + 1 + characters.length);
    const restOfLine = following.slice(0, following.findIndex(isBreak) >>> 0);

    let before = this.places[start];
    // A new line after a link is not part of the link.
    if (text.startsWith('\n') && !restOfLine.length) {
      while (before.parentElement!.matches(inline)) before = before.parentElement!;
    }
    // Deleting the break between two blocks joins their lines.
    const isJoined = removed.some((place) => place instanceof Text && isBreak(place));
    const moved = isJoined ? restOfLine : [];
    for (const place of [...removed, ...moved]) place.parentElement!.setAttribute(touched, '');
    for (const place of removed) place.remove();
    before.after(...characters, ...moved);
  }
}

/** Removes an element if it is empty, and then its parents, such as a list without entries. */
function removeEmpty(element: Element, body: HTMLElement): void {
  const { parentElement } = element;
  if (element === body || element.hasChildNodes() || !parentElement) return;
  element.remove();
  removeEmpty(parentElement, body);
}
