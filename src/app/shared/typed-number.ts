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

const withComma = /^(-?[1-9]\d{0,2}),(\d{3})$/;
const withSign = /^(-?[1-9]\d{0,2})[.,](\d{3})$/;

/**
 * The same with a point, '' while there is no digit yet. A comma before three digits parts thousands, as in the amounts
 * that the app shows. In an amount of money a point does so too: nobody pays thousandths.
 */
export const toDecimal = (typed: string, isMoney = false): string =>
  /\d/.test(typed) ? typed.replace(isMoney ? withSign : withComma, '$1$2').replace(',', '.') : '';
