import { Directive } from '@angular/core';
import { ViewExpandableHeaderDirective } from './view-expandable-header-directive';

/** Folds the large header of a profile away. */
@Directive({ selector: '[AccountExpandableHeader]' })
export class AccountExpandableHeaderDirective extends ViewExpandableHeaderDirective {
  protected override readonly triggerDistance = 120;
}
