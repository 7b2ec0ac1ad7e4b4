import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-lodging-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class LodgingViewPage {}
