import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-select-sample', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class SelectSample {}
