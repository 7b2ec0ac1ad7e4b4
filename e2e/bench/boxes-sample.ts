import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-boxes-sample', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class BoxesSample {}
