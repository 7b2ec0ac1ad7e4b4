import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ListQuickFilter } from '../common/list-quick-filter';

/** Looks for lodgings. */
@Component({ selector: 'filter-lodging-list', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class LodgingListFilter extends ListQuickFilter {}
