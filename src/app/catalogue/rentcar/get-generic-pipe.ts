/*
 * Turns a car's gearbox or fuel policy code into text in the current language, by a table of
 * translation keys grouped by kind of code.
 */
import { inject, Pipe, PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

const labels: Record<string, Record<string, string>> = {
  gearbox: { manual: 'RENTALCAR_GEARBOX_MANUAL', automatic: 'RENTALCAR_GEARBOX_AUTOMATIC' },
  fuel_policy: {
    full_empty: 'RENTALCAR_FUEL_POLICY_FULL_EMPTY',
    full_full: 'RENTALCAR_FUEL_POLICY_FULL_FULL',
    same_same: 'RENTALCAR_FUEL_POLICY_SAME_SAME',
  },
};

/** Translates the codes of a rental car. Unknown codes are shown as they are. */
@Pipe({ name: 'getGeneric' })
export class GetGenericPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(value: string | false, kind: 'gearbox' | 'fuel_policy'): string {
    // False stands for a missing value here, so it is answered before the lookup, which needs a
    // string.
    if (value === false) return '--';
    const key = labels[kind][value];
    // A code without an entry has no key, so the raw code is returned.
    return key ? this.translate.instant(key) : value;
  }
}
