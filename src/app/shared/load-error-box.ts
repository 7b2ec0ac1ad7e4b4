import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingService } from '../core/dialogs/loading-service';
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
      [msgText]="loading.getReason(error())"
      [hideBtn]="!canReload()"
      [btnText]="'COMUN_BTN_RELOAD' | translate"
      (btnClicked)="reload.emit()"
    />
  `,
})
export class LoadErrorBox {
  protected readonly loading = inject(LoadingService);

  readonly canReload = input(true);
  /** Without it, the text blames the connection. */
  readonly error = input<unknown>();
  readonly reload = output<void>();
}
