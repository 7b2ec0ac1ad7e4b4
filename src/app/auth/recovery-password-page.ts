import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-recovery-password',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class RecoveryPasswordPage {}
