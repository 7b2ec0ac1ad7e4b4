/*
 * Shows the rooms among a line's commands as a table and reports edits of persons or removals of
 * rooms. The component never alters its input: it emits a function that the parent applies to its
 * own, perhaps newer, list. A room is therefore identified by its type and its place within that
 * type, not by its index. The same pair serves as the key of its row, so display and change agree
 * on which room is meant.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { MovingControls } from '../../core/navigation/ignore-double-taps';
import { X2manyCommand } from '../../core/server/records';
import { toIds, Values } from '../../form/form-values';
import { selectStartValue } from '../../shared/fields/select-start-value';

/** Changes the rooms of a line, perhaps other ones than those that the user has seen. */
export type RoomsChange = (rooms: readonly X2manyCommand[]) => readonly X2manyCommand[];

/** The type of a room; undefined for other commands, such as "remove all". */
const kindOf = ([, , values]: X2manyCommand) => {
  // `Object` turns missing values into an empty object, so that a short command such as [5] can be
  // taken apart too.
  const { name, accommodation_id } = Object(values) as Values;
  // As text, a type can be compared and used in a key. A named room without a type still gets some
  // text, which keeps it apart from the undefined of other commands.
  return name ? String(toIds(accommodation_id)) : undefined;
};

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
        @for (room of rooms(); track room.key) {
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
  /**
   * The parent must call the function with its current commands and store what it returns. Until
   * the input changes, the table shows the old rooms.
   */
  readonly changed = output<RoomsChange>();

  protected readonly selectStartValue = selectStartValue;
  protected readonly counts = [
    { name: 'adults', label: 'CRM_RESERVATION_ADULTS' },
    { name: 'children', label: 'CRM_RESERVATION_CHILDREN' },
    { name: 'babies', label: 'CRM_RESERVATION_BABIES' },
  ];
  private readonly commands = computed(() => (this.value() || []) as readonly X2manyCommand[]);
  /**
   * `position` counts all commands, not just rooms. For [5], a single room of type 1 and two
   * double rooms of type 2, the positions are 1, 2 and 3, and the keys "1 0", "2 0" and "2 1".
   */
  protected readonly rooms = computed(() =>
    this.commands().flatMap((command, position) => {
      const values = Object(command[2]) as Values;
      // An input keeps the focus when the server adds rooms of another type before its own.
      const key = `${kindOf(command)} ${this.getPlace(position)}`;
      return values['name'] ? [{ position, key, values }] : [];
    }),
  );

  /**
   * Shared by all bins, because after a removal the bin of another room lies under the finger.
   */
  private readonly bins = new MovingControls();

  protected change(position: number, field: string, { target }: Event): void {
    // An emptied input and a negative number both count as 0.
    const count = Math.max(0, Number((target as HTMLInputElement).value) || 0);
    // Keeps the code and the id, so a command that creates a room still does so, and copies the
    // values, since the input must stay as it is.
    this.changeRoom(position, ([code, id, values]) => [[code, id, { ...(values as Values), [field]: count }]]);
  }

  protected deleteReservation(position: number): void {
    // Has to come before `move`, which marks the bins as moved and starts the time in which
    // further taps are ignored.
    if (this.bins.haveJustMoved()) return;
    this.bins.move();
    // An empty list makes `flatMap` drop the command.
    this.changeRoom(position, () => []);
  }

  /** The server numbers the rooms anew after each change, so this finds the room as, say, the second double one. */
  private changeRoom(position: number, change: (room: X2manyCommand) => X2manyCommand[]): void {
    // Type and place are taken now, from the list that the user sees. Inside the function below,
    // the list may already be another one.
    const kind = kindOf(this.commands()[position]);
    const place = this.getPlace(position);
    this.changed.emit((rooms) => {
      // Starts at 0 for each call, so the function may be applied more than once.
      let count = 0;
      // The counter only rises for rooms of the same type, because `&&` stops before it otherwise.
      // For the second double room, `place` is 1: the first one compares 0 with 1 and stays, the
      // second one matches. If the list no longer has such a room, it stays unchanged.
      return (rooms || []).flatMap((room) => (kindOf(room) === kind && count++ === place ? change(room) : [room]));
    });
  }

  /** The place of a room among those of its type. */
  private getPlace(position: number): number {
    const kind = kindOf(this.commands()[position]);
    // Counts only the commands before this one, so the first room of a type has place 0.
    return this.commands()
      .slice(0, position)
      .filter((room) => kindOf(room) === kind).length;
  }
}
