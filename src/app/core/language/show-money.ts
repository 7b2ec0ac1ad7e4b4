import { formatCurrency } from '@angular/common';

/** Amounts are in US dollars and look the same in all languages: "$1,234.50". Shows "--" for NaN. */
export const showMoney = (amount: number): string =>
  isNaN(amount) ? '--' : formatCurrency(amount, 'en-US', '$', 'USD', '1.2-2');
