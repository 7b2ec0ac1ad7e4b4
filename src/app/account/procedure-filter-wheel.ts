/*
 * Lets the user pick a trip filter on a wheel and hands it to whoever opened the modal. The given
 * `value` sets the starting position, turning the wheel changes `chosen`, and the footer's `done`
 * event dismisses the modal with that choice. Until then nothing outside the dialog changes.
 */
import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogFooter } from '../shared/dialogs/dialog-footer';
import { ProcedureFilter } from './my-account-data-service';
import { ProcedureStatusPipe } from './procedure-status-pipe';

/** A picker wheel for the filter of the trips. */
@Component({
  selector: 'app-procedure-filter-wheel',
  imports: [DialogFooter, IonPicker, IonPickerColumn, IonPickerColumnOption, ProcedureStatusPipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-picker>
      <ion-picker-column
        [ariaLabel]="'MY_PROCEDURES' | translate"
        [value]="chosen()"
        (ionChange)="chosen.set($any($event.detail.value))"
      >
        @for (filter of filters; track filter) {
          <ion-picker-column-option [value]="filter">{{ filter | procedureStatus }}</ion-picker-column-option>
        }
      </ion-picker-column>
    </ion-picker>
    <app-dialog-footer ok="COMUN_FILTER" (done)="modals.dismiss(chosen())" />
  `,
  styles: `
    ion-picker {
      --highlight-background: rgba(var(--ion-color-primary-rgb), 0.14);
      --highlight-border-radius: 17px;
      margin-top: 12px;
    }
  `,
})
export class ProcedureFilterWheel {
  protected readonly modals = inject(ModalController);

  readonly value = input.required<ProcedureFilter>();
  /**
   * Starts from `value` but can be overwritten by the wheel. A plain `computed` couldn't be set,
   * and a plain signal couldn't read the required input while the class is being constructed. A
   * new `value` replaces the user's choice.
   */
  protected readonly chosen = linkedSignal(() => this.value());
  /**
   * The wheel shows the filters in this order.
   */
  protected readonly filters: readonly ProcedureFilter[] = ['all', 'sent', 'sale', 'cancel'];
}
