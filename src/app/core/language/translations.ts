import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { defer, Observable } from 'rxjs';

/** Hands out the texts of a language: a file of the app, loaded when the language is first used. */
export class AppTranslations implements TranslateLoader {
  getTranslation(lang: string): Observable<TranslationObject> {
    return defer(async () => (lang === 'en' ? await import('./texts-en') : await import('./texts-es')).texts);
  }
}
