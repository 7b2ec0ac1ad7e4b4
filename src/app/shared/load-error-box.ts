import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBoxComponent } from './info-box-component';

/** A notice in place of data that failed to load, with a button to try again. */
@Component({
  selector: 'app-load-error-box',
  imports: [InfoBoxComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { style: 'display: block' },
  template: `
    <app-info-box
      iconName="cloud-outline"
      [msgText]="(isRefused() ? 'COMUN_LOADING_DATA_ERROR_ACCESS' : 'COMUN_LOADING_DATA_ERROR') | translate"
      [hideBtn]="!canReload()"
      [btnText]="'COMUN_BTN_RELOAD' | translate"
      (btnClicked)="reload.emit()"
    />
  `,
})
export class LoadErrorBox {
  readonly canReload = input(true);
  /** Whether the user lacks the access rights. */
  readonly isRefused = input(false);
  readonly reload = output<void>();
}
