/*
 * Runs the rules through a form control, so an address counts as valid only if all of them accept
 * it.
 */
import { FormControl } from '@angular/forms';
import { emailRules } from './email-rules';

const longest = `${'a'.repeat(58)}@correo.test`;

it.each([
  ['ana.maria_1@correo.example', true],
  ['ana+viajes@mi-correo.co.uk', true],
  [longest, true],
  [`a${longest}`, false],
  ['ana.x+viajes@correo.example', true],
  ['ana@correo.mi-agencia.example', true],
  ['ana@correo', false],
  ['ana@correo.c0m', false],
  ['añá@correo.example', false],
  ['ana@correo.example,eva@correo.example', false],
])('accepts the address %s: %s', (address, isValid) => {
  expect(new FormControl(address, emailRules).valid).toBe(isValid);
});
