import { Domain } from '../../../core/server/records';

/** Matches strings first, so that brackets and keywords inside them stay unchanged. */
const parts = /u?'((?:\\.|[^'\\])*)'|u?"((?:\\.|[^"\\])*)"|[()]|,(?=\s*[)\]])|\b(?:True|False|None)\b/gs;
const words: Record<string, string> = { '(': '[', ')': ']', ',': '', True: 'true', False: 'false', None: 'null' };

const toJsonText = (text: string) =>
  `"${text.replace(/\\x|\\'|\\.|"/gs, (sign) => ({ '\\x': '\\u00', "\\'": "'", '"': '\\"' })[sign] ?? sign)}"`;

const isTerm = (term: unknown) => typeof term === 'string' || (Array.isArray(term) && term.length === 3);

/** Parses a domain in Python syntax, such as "[('id', 'in', [4, 9])]". Some responses contain a list instead. */
export function parseDomainText(domain: string | Domain): Domain {
  if (typeof domain !== 'string') return domain;
  const json = domain.replace(parts, (part, single, double) => words[part] ?? toJsonText(single ?? double));
  const terms: unknown = JSON.parse(json);
  if (!Array.isArray(terms) || !terms.every(isTerm)) throw new SyntaxError(`No domain: ${domain}`);
  return terms;
}
