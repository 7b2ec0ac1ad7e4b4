import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-term',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class TermPage {}
