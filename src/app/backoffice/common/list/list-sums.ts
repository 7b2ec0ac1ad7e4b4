import { formatNumber } from '@angular/common';
import { showMoney } from '../../../core/language/show-money';

/** A total or a mean below a list, over all matching records. */
export interface ListSum {
  field: string;
  /** A translation key. */
  label: string;
  /** Shows the mean of all values above 0 instead of the total. */
  isMean?: boolean;
  isMoney?: boolean;
}

export function sumUp({ field, isMean }: ListSum, records: readonly object[]): number {
  const values = records.map((record) => Number((record as Record<string, unknown>)[field]) || 0);
  const counted = isMean ? values.filter((value) => value > 0) : values;
  const total = counted.reduce((sum, value) => sum + value, 0);
  return isMean && total ? total / counted.length : total;
}

export function showFigure({ isMoney }: ListSum, figure?: number): string {
  if (figure === undefined) return '';
  return isMoney ? showMoney(figure) : formatNumber(figure, 'en-US', '1.2-2');
}
