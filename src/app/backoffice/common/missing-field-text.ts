import { TranslateService } from '@ngx-translate/core';
import { parseMarkup } from '../../core/lists/markup';

/** Says in an alert, which shows no markup, that something must be filled in; its name is a translation key. */
export const tellMissing = (translate: TranslateService, label: string): string =>
  parseMarkup(translate.instant('FORM_ERROR_NO_FIELD', { field: translate.instant(label) })).textContent;
