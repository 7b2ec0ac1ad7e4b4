import { Directive } from '@angular/core';
import { FoldingHeader } from '../../../shared/headers/folding-header';

/**
 * Hides the content below a title bar while the user scrolls down, but only on low screens: phones in landscape, or
 * small phones with large text sizes.
 */
@Directive({ selector: '[lowScreenHeader]' })
export class LowScreenHeaderDirective extends FoldingHeader {
  protected override readonly triggerDistance = 20;

  protected override folds(): boolean {
    return document.body.clientHeight <= 32 * parseFloat(getComputedStyle(document.documentElement).fontSize);
  }
}
