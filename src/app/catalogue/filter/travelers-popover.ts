import { ChangeDetectionStrategy, Component, input, WritableSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PopoverOk } from '../../shared/dialogs/popover-ok';
import { CounterRow } from '../../shared/fields/counter-row';

export interface TravelersPage {
  readonly travelers_value: WritableSignal<number>;
}

/** One counter for all travellers. Each tap changes the criterion's count at once; OK closes with the result true. */
@Component({
  selector: 'app-popover-travelers',
  imports: [CounterRow, PopoverOk, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-counter-row
      [label]="'PELARIN_TRAVELERS' | translate"
      [min]="1"
      [max]="50"
      [(count)]="page().travelers_value"
    />
    <app-popover-ok />
  `,
})
export class TravelersPopover {
  readonly page = input.required<TravelersPage>();
}
