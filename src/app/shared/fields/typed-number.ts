const number = /^-?\d*[.,]?\d*$/;
const withThousands = /^-?[1-9]\d{0,2}([.,])\d{3}(\1\d{3})*(\1|(?!\1)[.,]\d*)?$/;

/** The capitals of a currency before or after a number, as in "MXN 50". */
const currency = /^[A-Z]{2,3}(?=-?\d)|(\d)[A-Z]{2,3}$/g;

/**
 * Reduces the text of a field to a number or the beginning of one. Removes a separator that can only mean thousands.
 * Undefined if the text is not a number.
 */
export function toTypedNumber(text: string): string | undefined {
  const typed = text.replace(/[\s\p{Sc}%]/gu, '').replace(currency, '$1');
  if (number.test(typed)) return typed;
  const separator = withThousands.exec(typed)?.[1];
  return separator && typed.replaceAll(separator, '');
}

const thousandsWithComma = /^(-?[1-9]\d{0,2}),(\d{3})$/;
const thousandsWithAny = /^(-?[1-9]\d{0,2})[.,](\d{3})$/;

/**
 * Converts a typed number to one with a decimal point; empty if it has no digit yet. A comma before three digits
 * separates thousands, as in the amounts that the app shows. So does a point if `isMoney`: nobody pays thousandths.
 */
export const toDecimal = (typed: string, isMoney = false): string =>
  /\d/.test(typed) ? typed.replace(isMoney ? thousandsWithAny : thousandsWithComma, '$1$2').replace(',', '.') : '';
