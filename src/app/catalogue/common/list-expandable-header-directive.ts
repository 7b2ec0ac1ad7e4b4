import { Directive } from '@angular/core';
import { FoldingHeader } from '../../shared/folding-header';

/** Folds the filters of a list away. */
@Directive({ selector: '[ListExpandableHeader]' })
export class ListExpandableHeaderDirective extends FoldingHeader {}
