/*
 * Edits the signals of the criterion that it gets as `page` and keeps no copy of the rooms. A new
 * room count and a change within a room both end in `onChangePersons`, which stores the rooms and
 * has the page count the persons again. The buttons write nothing to the page and just pass true
 * or false to the code that opened the dialog.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit, Signal, WritableSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { DialogHeader } from '../../shared/dialogs/dialog-header';
import { newRooms, NumberChoice, RoomPersons, RoomRows } from '../../shared/fields/room-rows';
import { SearchSelect } from '../../shared/fields/search-select';

/** The criterion that opens the dialog. */
export interface RoomsPage {
  readonly rooms_number_list: Signal<readonly NumberChoice[]>;
  readonly rooms_number_value: WritableSignal<NumberChoice>;
  readonly rooms_data: WritableSignal<readonly RoomPersons[]>;
  /** Updates the total number of persons. */
  getPersonsOfRooms(): void;
}

/** Edits the number of rooms and the persons in each. Changes apply at once; OK closes with the result true. */
@Component({
  selector: 'app-modal-room-persons',
  imports: [DialogFooter, DialogHeader, IonContent, RoomRows, SearchSelect, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './room-persons-modal.html',
})
export class RoomPersonsModal implements OnInit {
  private readonly modals = inject(ModalController);

  readonly page = input.required<RoomsPage>();

  /**
   * The required input cannot be read in the constructor yet, so the first count waits for this
   * hook.
   */
  ngOnInit(): void {
    this.page().getPersonsOfRooms();
  }

  /**
   * Starts with new rooms instead of extending or cutting the present list, so persons entered
   * before do not carry over.
   */
  protected generateRoomsData([count]: NumberChoice): void {
    this.onChangePersons(newRooms(count));
  }

  protected onChangePersons(rooms: readonly RoomPersons[]): void {
    this.page().rooms_data.set(rooms);
    // Has to follow the `set`, because the page counts from `rooms_data`.
    this.page().getPersonsOfRooms();
  }

  protected onClick_Cancel(): void {
    void this.modals.dismiss(false);
  }

  protected onClick_Ok(): void {
    void this.modals.dismiss(true);
  }
}
