import { parseMarkup, readMarkup, toMarkup } from '../../core/lists/markup';

/** The lines of markup that has nothing else. */
function readLines(markup: string): string | undefined {
  const lines = markup
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/ ?(<\/p> ?<p>|<br ?\/?>) ?/gi, '\n')
    .replace(/^<p>|<\/p>$/gi, '');
  return lines.includes('<') ? undefined : parseMarkup(lines).textContent;
}

/**
 * A text as a form edits it, without a tag in sight. Markup that is more than lines can't be typed: it stays, and what
 * is typed is added to it.
 */
export class LongText {
  /** Markup that stays. */
  readonly kept: string = '';
  readonly typed: string;
  private readonly hasMarkup: boolean;

  constructor(stored: string) {
    this.hasMarkup = !!readMarkup(stored);
    const lines = this.hasMarkup ? readLines(stored) : stored;
    if (lines === undefined) this.kept = stored;
    this.typed = lines ?? '';
  }

  /** What the server stores once this is typed. */
  store(typed: string): string {
    return this.hasMarkup && typed ? `${this.kept}<p>${toMarkup(typed)}</p>` : this.kept + typed;
  }
}
