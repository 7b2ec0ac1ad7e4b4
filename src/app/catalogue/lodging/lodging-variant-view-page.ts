import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-lodging-variant-view', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class LodgingVariantViewPage {}
