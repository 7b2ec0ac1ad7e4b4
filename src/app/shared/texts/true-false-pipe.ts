/*
 * Shows a translated yes or no; only the boolean true is yes, so 1 and "true" give no.
 */
import { inject, Pipe, PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

@Pipe({ name: 'trueFalse' })
export class TrueFalsePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(value: unknown): string {
    return this.translate.instant(value === true ? 'COMUN_YES' : 'COMUN_NO');
  }
}
