import { TranslateService } from '@ngx-translate/core';
import { parseMarkup } from '../core/html/markup';

/** The text of an alert about an empty required field, without markup. `label` is a translation key. */
export const missingFieldText = (translate: TranslateService, label: string): string =>
  parseMarkup(translate.instant('FORM_ERROR_NO_FIELD', { field: translate.instant(label) })).textContent;
