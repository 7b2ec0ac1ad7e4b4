import { Validators } from '@angular/forms';

/** Allows the addresses that the server accepts as login names. */
export const emailRules = [
  Validators.required,
  Validators.maxLength(70),
  Validators.pattern(/^[\w+-]+(\.[\w+-]+)*@([A-Za-z\d-]+\.)+[A-Za-z]{2,}$/),
];
