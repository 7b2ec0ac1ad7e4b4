/*
 * Lets the user set the number of rooms and the adults, children and babies in each. The state
 * lives in the signals of the `page` passed in, not in the dialog: each change is written to
 * `rooms_data` there, and `getPersonsOfRooms` is then called so that the page's count follows.
 * Both buttons therefore only close, with true or false as the result.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit, Signal, WritableSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { SearchSelect } from './search-select';

export type NumberChoice = readonly [count: number, label: string];

/** The persons of the room at position n, from 1: `adults_<n>`, `children_<n>` and `babies_<n>`. */
export type RoomPersons = Readonly<Record<string, number>>;

/** What a filter has that opens the dialog. */
export interface RoomsPage {
  readonly rooms_number_list: Signal<readonly NumberChoice[]>;
  readonly rooms_number_value: WritableSignal<NumberChoice>;
  readonly rooms_data: WritableSignal<readonly RoomPersons[]>;
  /** Makes sure that there is a room, and counts the persons anew. */
  getPersonsOfRooms(): void;
}

/** Rooms with one adult each. */
export function newRooms(count: number): RoomPersons[] {
  // The index starts at 0 and the names at 1: a count of 2 gives a room with `adults_1` and one
  // with `adults_2`. A count of 0 gives an empty list.
  return Array.from({ length: count }, (_, index) => ({
    [`adults_${index + 1}`]: 1,
    [`children_${index + 1}`]: 0,
    [`babies_${index + 1}`]: 0,
  }));
}

/** How many rooms, and who stays in them. Each change goes to the filter at once; OK closes with the result true. */
@Component({
  selector: 'app-modal-room-persons',
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    SearchSelect,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './room-persons-modal.html',
  styleUrl: './room-persons-modal.css',
})
export class RoomPersonsModal implements OnInit {
  private readonly modals = inject(ModalController);
  private readonly translate = inject(TranslateService);

  readonly page = input.required<RoomsPage>();

  /**
   * Built while the class is constructed, so `translate` must be declared above. The texts keep
   * the language of that moment. Adults start at 1, so no room can be left to children alone.
   */
  protected readonly persons = [
    this.getKind('adults_', [1, 2, 3, 4], 'PELARIN_ADULT', 'PELARIN_ADULTS'),
    this.getKind('children_', [0, 1, 2, 3], 'PELARIN_CHILDREN', 'PELARIN_CHILDRENS'),
    this.getKind('babies_', [0, 1, 2, 3], 'PELARIN_BABY', 'PELARIN_BABIES'),
  ];

  /**
   * A required input can't be read in the constructor yet; here it can, and the template has not
   * been drawn.
   */
  ngOnInit(): void {
    this.page().getPersonsOfRooms();
  }

  /**
   * Replaces all rooms: going from 2 to 3 puts one adult in each again, whatever was chosen
   * before.
   */
  protected generateRoomsData([count]: NumberChoice): void {
    this.page().rooms_data.set(newRooms(count));
    this.page().getPersonsOfRooms();
  }

  protected onChangePersons(room: RoomPersons, field: string, count: number): void {
    // The room is found by identity, so it must be an object of the current list; a copy would
    // change nothing. List and room are made anew, since a signal tells nobody of a change in
    // place.
    this.page().rooms_data.update((rooms) =>
      rooms.map((other) => (other === room ? { ...room, [field]: count } : other)),
    );
    this.page().getPersonsOfRooms();
  }

  protected onClick_Cancel(): void {
    void this.modals.dismiss(false);
  }

  protected onClick_Ok(): void {
    void this.modals.dismiss(true);
  }

  private getKind(field: string, counts: number[], one: string, many: string) {
    const choices = counts.map((count): NumberChoice => {
      // Only 1 takes the singular; 0 takes the plural, as in "0" with the text of `many`.
      return [count, `${count} ${this.translate.instant(count === 1 ? one : many)}`];
    });
    return { field, choices, label: this.translate.instant(many) };
  }
}
