const number = /^-?\d*[.,]?\d*$/;
const withThousands = /^-?[1-9]\d{0,2}([.,])\d{3}(\1\d{3})*(\1|(?!\1)[.,]\d*)?$/;

/**
 * What a field keeps of a text: a number, or the beginning of one. Of two signs the first parts thousands, and goes.
 * Undefined for what is no number.
 */
export function toTypedNumber(text: string): string | undefined {
  const typed = text.replace(/[\s\p{Sc}]/gu, '');
  if (number.test(typed)) return typed;
  const sign = withThousands.exec(typed)?.[1];
  return sign && typed.replaceAll(sign, '');
}

/**
 * The same with a point, '' while there is no digit yet. A comma before three digits parts thousands, as in the amounts
 * that the app shows.
 */
export const toDecimal = (typed: string): string =>
  /\d/.test(typed) ? typed.replace(/^(-?[1-9]\d{0,2}),(\d{3})$/, '$1$2').replace(',', '.') : '';
