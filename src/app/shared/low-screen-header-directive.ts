import { Directive } from '@angular/core';
import { FoldingHeader } from './folding-header';

/** Folds what stands below a title bar away where it would leave the content little room: on a phone held sideways. */
@Directive({ selector: '[lowScreenHeader]' })
export class LowScreenHeaderDirective extends FoldingHeader {
  protected override readonly triggerDistance = 20;

  protected override folds(): boolean {
    return matchMedia('(max-height: 480px)').matches;
  }
}
