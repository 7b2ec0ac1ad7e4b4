import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ListQuickFilter } from '../common/list-quick-filter';

/** Looks for packages. */
@Component({ selector: 'filter-package-list', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class PackageListFilter extends ListQuickFilter {}
