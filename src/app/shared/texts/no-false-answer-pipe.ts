import { inject, Pipe, PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Replaces an empty value by the text of a translation key, or by "--". */
@Pipe({ name: 'noFalseAnswer' })
export class NoFalseAnswerPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform<T>(value: T | false | null | undefined, key?: string): T | string {
    return value || (key ? this.translate.instant(key) : '--');
  }
}
