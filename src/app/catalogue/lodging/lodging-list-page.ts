import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-lodging-list', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class LodgingListPage {}
