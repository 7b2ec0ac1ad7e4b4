import { Directive } from '@angular/core';
import { FoldingHeader } from '../../shared/headers/folding-header';

/** Hides the filter of a list while the user scrolls down. */
@Directive({ selector: '[ListExpandableHeader]' })
export class ListExpandableHeaderDirective extends FoldingHeader {}
