import { formatCurrency } from '@angular/common';

/** The business counts in dollars, whatever the user's language: "$1,234.50". What is no number shows as "--". */
export const showMoney = (amount: number): string =>
  isNaN(amount) ? '--' : formatCurrency(amount, 'en-US', '$', 'USD', '1.2-2');
