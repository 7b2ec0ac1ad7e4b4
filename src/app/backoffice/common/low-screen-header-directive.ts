import { Directive } from '@angular/core';
import { FoldingHeader } from '../../shared/folding-header';

/**
 * Folds what stands below a title bar away where it would leave the content little room: on a phone held sideways, or a
 * small one with large texts.
 */
@Directive({ selector: '[lowScreenHeader]' })
export class LowScreenHeaderDirective extends FoldingHeader {
  protected override readonly triggerDistance = 20;

  protected override folds(): boolean {
    return innerHeight <= 32 * parseFloat(getComputedStyle(document.documentElement).fontSize);
  }
}
