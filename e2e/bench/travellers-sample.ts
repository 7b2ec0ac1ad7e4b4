import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-travellers-sample', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class TravellersSample {}
