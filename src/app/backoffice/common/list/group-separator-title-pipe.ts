import { inject, Pipe, PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Turns the common value of a group into its title. */
@Pipe({ name: 'groupSeparatorTitle' })
export class GroupSeparatorTitlePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(value: unknown): unknown {
    const title = Array.isArray(value) ? value[1] : value;
    return title || this.translate.instant('COMUN_GROUPSBY_INDEFINITE');
  }
}
