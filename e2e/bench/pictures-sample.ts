import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-pictures-sample', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class PicturesSample {}
