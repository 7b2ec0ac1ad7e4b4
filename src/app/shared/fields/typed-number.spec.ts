/*
 * Checks the two steps from text to number together: `toTypedNumber` accepts or refuses the text,
 * then `toDecimal` gives it a decimal point. `type` feeds each result back in with the next
 * character, while `paste` passes the whole text once.
 */
import { toDecimal, toTypedNumber } from './typed-number';

/** Types the text character by character. A character that would make the number invalid is ignored. */
const type = (text: string) =>
  toDecimal([...text].reduce((typed, character) => toTypedNumber(typed + character) ?? typed, ''));
const paste = (text: string) => toDecimal(toTypedNumber(text) ?? 'refused');

it.each([
  ['1000,50', '1000.50'],
  ['1000.50', '1000.50'],
  ['1.234,56', '1234.56'],
  ['1,234', '1234'],
  ['1.234', '1.234'],
  ['1,234,567.89', '1234567.89'],
  ['1.234.567', '1234567'],
  ['0,125', '0.125'],
  ['-3,5', '-3.5'],
  ['$1,234.56', '1234.56'],
  ['-', ''],
])('reads %s as %s, typed or pasted', (text, number) => {
  // Typing "1.234,56" drops the point as soon as the comma arrives: "1.234," becomes "1234,", and
  // the end result is 1234.56.
  expect(type(text)).toBe(number);
  expect(paste(text)).toBe(number);
});

it.each([
  ['10 %', '10'],
  ['$1,250.00 MXN', '1250.00'],
  ['US$ -50', '-50'],
])('reads %s as %s when it is pasted', (text, number) => {
  expect(paste(text)).toBe(number);
});

// "1,2,3" fails because a group of thousands needs three digits, and "0.125,5" because the first
// group can't start with 0.
it.each(['12a5', '12AB5', 'MXN', '1e3', '1,2,3', '12.34,5', '0.125,5', '1.234.5', '5-3'])('rejects %s', (text) => {
  expect(toTypedNumber(text)).toBeUndefined();
});

it('ignores letters and a second decimal separator while typing', () => {
  expect(type('1a0,,5e')).toBe('10.5');
});

it.each([
  ['1.000', '1000'],
  ['12.345', '12345'],
  ['1,000', '1000'],
  ['1.00', '1.00'],
  ['0.125', '0.125'],
])('reads %s as %s in an amount of money', (text, number) => {
  expect(toDecimal(toTypedNumber(text)!, true)).toBe(number);
});
