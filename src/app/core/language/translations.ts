import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { defer, Observable, of } from 'rxjs';
import { texts } from './texts-es';

/** Hands out the texts of a language. The default one comes with the app; the other is loaded when it is first used. */
export class AppTranslations implements TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    return lang === 'en' ? defer(async () => (await import('./texts-en')).texts) : of(texts);
  }
}
