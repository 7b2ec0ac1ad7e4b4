import { Pipe, PipeTransform } from '@angular/core';

/** "--" for what the server left empty. */
@Pipe({ name: 'noFalse' })
export class NoFalsePipe implements PipeTransform {
  transform<T>(value: T | false | null | undefined): T | '--' {
    return value || '--';
  }
}
