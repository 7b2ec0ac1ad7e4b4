import { Directive } from '@angular/core';
import { ViewExpandableHeaderDirective } from './view-expandable-header-directive';

/** Hides the large header of a profile while its content is scrolled down. */
@Directive({ selector: '[AccountExpandableHeader]' })
export class AccountExpandableHeaderDirective extends ViewExpandableHeaderDirective {
  protected override readonly triggerDistance = 120;
}
