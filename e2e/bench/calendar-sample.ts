import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({ selector: 'app-calendar-sample', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class CalendarSample {}
