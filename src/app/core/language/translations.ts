import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { defer, Observable, of } from 'rxjs';
import { texts } from './texts-es';

/** Spanish, the default, is part of the first download; English is loaded on first use. */
export class AppTranslations implements TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    return lang === 'en' ? defer(async () => (await import('./texts-en')).texts) : of(texts);
  }
}
