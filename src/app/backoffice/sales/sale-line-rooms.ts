import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { X2manyCommand } from '../../core/server/records';
import { Values } from '../../form/form-values';
import { selectStartValue } from '../../shared/fields/select-start-value';

/** The rooms of a line, with the number of persons in each. */
@Component({
  selector: 'app-sale-line-rooms',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (rooms().length) {
      <table>
        <thead>
          <tr>
            <th scope="col">{{ 'CRM_COMUN_NAME' | translate }}</th>
            @for (count of counts; track count.name) {
              <th scope="col">{{ count.label | translate }}</th>
            }
            <td></td>
          </tr>
        </thead>
        @for (room of rooms(); track room.position) {
          <tr>
            <th scope="row">{{ room.values['name'] }}</th>
            @for (count of counts; track count.name) {
              <td>
                <input
                  type="number"
                  inputmode="numeric"
                  min="0"
                  [attr.aria-label]="(count.label | translate) + ', ' + room.values['name']"
                  [value]="room.values[count.name] || 0"
                  (focus)="selectStartValue($event)"
                  (change)="change(room.position, count.name, $event)"
                />
              </td>
            }
            <td>
              <button
                type="button"
                [attr.aria-label]="('COMUN_BTN_REMOVE' | translate) + ' ' + room.values['name']"
                (click)="deleteReservation(room.position)"
              >
                <ion-icon name="trash" aria-hidden="true" />
              </button>
            </td>
          </tr>
        }
      </table>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 0 16px;
    }

    table {
      width: 100%;
      border-collapse: collapse;
      font-size: 0.875rem;
      overflow-wrap: anywhere;
    }

    /* Enlarged text only grows as long as whole words fit. */
    thead {
      color: var(--app-muted);
      font-size: min(0.75rem, 4.4vw);
      overflow-wrap: normal;
    }

    th {
      padding: 4px 4px 4px 0;
      font-weight: 400;
      text-align: start;
    }

    td {
      width: 56px;
      padding: 4px 2px;
    }

    input {
      box-sizing: border-box;
      width: 100%;
      height: 44px;
      border: 1px solid var(--app-line);
      border-radius: 10px;
      background: none;
      color: inherit;
      font: inherit;
      text-align: center;
    }

    button {
      width: 44px;
      height: 44px;
      border: 0;
      background: none;
      color: var(--ion-color-primary);
      font-size: 20px;
    }
  `,
})
export class SaleLineRooms {
  /** The commands that the server proposes. Those with a name create a room. */
  readonly value = input<unknown>();
  /** Emits the new commands. */
  readonly changed = output<readonly X2manyCommand[]>();

  protected readonly selectStartValue = selectStartValue;
  protected readonly counts = [
    { name: 'adults', label: 'CRM_RESERVATION_ADULTS' },
    { name: 'children', label: 'CRM_RESERVATION_CHILDREN' },
    { name: 'babies', label: 'CRM_RESERVATION_BABIES' },
  ];
  private readonly commands = computed(() => (this.value() || []) as readonly X2manyCommand[]);
  protected readonly rooms = computed(() =>
    this.commands()
      .map(([, , values], position) => ({ position, values: Object(values) as Values }))
      .filter(({ values }) => values['name']),
  );

  protected change(position: number, field: string, { target }: Event): void {
    const count = Math.max(0, Number((target as HTMLInputElement).value) || 0);
    const value = this.commands().map((command, index): X2manyCommand => {
      const [code, id, values] = command;
      return index === position ? [code, id, { ...(values as Values), [field]: count }] : command;
    });
    this.changed.emit(value);
  }

  protected deleteReservation(position: number): void {
    this.changed.emit(this.commands().filter((_, index) => index !== position));
  }
}
