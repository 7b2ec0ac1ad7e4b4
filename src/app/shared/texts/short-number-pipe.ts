import { Pipe, PipeTransform } from '@angular/core';

/** A number with at most two decimals, or "--". The server sends 2 h 50 min as 2.8333333333333335. */
export function showShortNumber(value: number | string | false | undefined): string {
  const short = Math.round(Number(value) * 100) / 100;
  // Some servers send a text such as "3 h".
  return String((Number.isNaN(short) ? value : short) || '--');
}

@Pipe({ name: 'shortNumber' })
export class ShortNumberPipe implements PipeTransform {
  readonly transform = showShortNumber;
}
