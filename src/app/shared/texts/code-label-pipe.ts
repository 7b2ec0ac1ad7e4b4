import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Base of the pipes that turn a code of the server into a label in the user's language. */
export abstract class CodeLabelPipe {
  protected readonly translate = inject(TranslateService);
  /** The translation key of each code. */
  protected abstract readonly labels: ReadonlyMap<unknown, string>;

  transform(value: unknown): unknown {
    const key = this.labels.get(value);
    return key ? this.translate.instant(key) : this.getOther(value);
  }

  /** What to show for a value without a label. */
  protected getOther(value: unknown): unknown {
    return value === false ? '--' : value;
  }
}
