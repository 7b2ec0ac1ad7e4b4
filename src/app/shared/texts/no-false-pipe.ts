import { Pipe, PipeTransform } from '@angular/core';

/** Replaces an empty value by "--". */
@Pipe({ name: 'noFalse' })
export class NoFalsePipe implements PipeTransform {
  transform<T>(value: T | false | null | undefined): T | '--' {
    return value || '--';
  }
}
