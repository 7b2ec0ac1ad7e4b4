import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-package-list', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class PackageListPage {}
