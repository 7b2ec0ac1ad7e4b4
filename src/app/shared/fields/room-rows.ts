/*
 * Builds rooms as flat records whose keys carry the room's position, and edits them with three
 * selects per room. `newRooms` creates the keys, the template puts the same keys together from
 * `kind.field` and the position, and a selection passes through `change` into the `rooms` model.
 * Both count from 1, so a room must stay at the index for which its keys were made; elsewhere its
 * selects would find no values.
 */
import { ChangeDetectionStrategy, Component, inject, model } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

export type NumberChoice = readonly [count: number, label: string];

/** The persons of the room at position n, from 1: `adults_<n>`, `children_<n>` and `babies_<n>`. */
export type RoomPersons = Readonly<Record<string, number>>;

/** Rooms with one adult each. */
export function newRooms(count: number): RoomPersons[] {
  // For a count of 2, the second record is `{ adults_2: 1, children_2: 0, babies_2: 0 }`. A count
  // of 0 gives an empty list.
  return Array.from({ length: count }, (_, index) => ({
    [`adults_${index + 1}`]: 1,
    [`children_${index + 1}`]: 0,
    [`babies_${index + 1}`]: 0,
  }));
}

/** Options such as "1 Room" and "2 Rooms". `one` and `many` are the translation keys of the two words. */
export function countChoices(translate: TranslateService, counts: number[], one: string, many: string): NumberChoice[] {
  // Only 1 takes the word `one`, so 0 is labelled with `many`. `instant` translates at the moment
  // of the call, so the translations must be loaded by then.
  return counts.map((count) => [count, `${count} ${translate.instant(count === 1 ? one : many)}`]);
}

/** The selectable numbers of rooms. */
export const roomChoices = (translate: TranslateService): NumberChoice[] =>
  countChoices(translate, [1, 2, 3, 4, 5], 'PELARIN_RENTHOUSE_ROOM', 'PELARIN_RENTHOUSE_ROOMS');

/** Selects the numbers of adults, children and babies in each room. */
@Component({
  selector: 'app-room-rows',
  imports: [IonSelect, IonSelectOption, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (room of rooms(); track $index) {
      @let position = $index + 1;
      <h3>{{ 'CONTACT_OFFER_LABEL_HAB' | translate }} {{ position }}</h3>
      <div>
        @for (kind of persons; track kind.field) {
          @let field = kind.field + position;
          <ion-select
            interface="popover"
            [attr.aria-label]="kind.label"
            [placeholder]="'COMUN_SELECT' | translate"
            [value]="room[field]"
            (ionChange)="change(room, field, $event.detail.value)"
          >
            @for (choice of kind.choices; track choice[0]) {
              <ion-select-option [value]="choice[0]">{{ choice[1] }}</ion-select-option>
            }
          </ion-select>
        }
      </div>
    }
  `,
  styles: `
    h3 {
      margin: 24px 16px 4px;
      font-size: 0.9375rem;
      font-weight: 650;
    }

    div {
      display: grid;
      grid-template-columns: 10fr 13fr 11fr;
      gap: 4px;
      padding: 0 16px;
      font-size: 0.875rem;
    }
  `,
})
export class RoomRows {
  private readonly translate = inject(TranslateService);

  readonly rooms = model.required<readonly RoomPersons[]>();

  /**
   * Built once per component, so the labels keep the language of that moment. `translate` must
   * stay declared above, because fields are initialized in order and `getKind` reads it. The
   * choices for adults start at 1, the others at 0.
   */
  protected readonly persons = [
    this.getKind('adults_', [1, 2, 3, 4], 'PELARIN_ADULT', 'PELARIN_ADULTS'),
    this.getKind('children_', [0, 1, 2, 3], 'PELARIN_CHILDREN', 'PELARIN_CHILDRENS'),
    this.getKind('babies_', [0, 1, 2, 3], 'PELARIN_BABY', 'PELARIN_BABIES'),
  ];

  protected change(room: RoomPersons, field: string, count: number): void {
    // Finds the room by identity, so `room` must be the object that is in the list now. The
    // changed room and the array are new objects, since a signal doesn't notify when it gets the
    // same reference; the other rooms are kept as they are.
    this.rooms.update((rooms) => rooms.map((other) => (other === room ? { ...room, [field]: count } : other)));
  }

  private getKind(field: string, counts: number[], one: string, many: string) {
    return { field, choices: countChoices(this.translate, counts, one, many), label: this.translate.instant(many) };
  }
}
