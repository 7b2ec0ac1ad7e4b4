/*
 * Stores the rooms as a list with one entry of person counts per room. The number of rooms follows
 * from the length of that list, but the total of persons is a separate signal, so
 * `getPersonsOfRooms` must run after each change to `rooms_data`. `RoomPersonsModal` does this
 * through its `page` input.
 */
import { computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { newRooms, roomChoices, RoomPersons } from '../../shared/fields/room-rows';
import { AppListQuery } from '../services/catalogue-query';
import { FieldPart, FilterCriterion } from './filter-criterion';
import { RoomPersonsModal, RoomsPage } from './room-persons-modal';

/** The number of rooms and the persons in each. */
export class RoomsCriterion extends FilterCriterion implements RoomsPage {
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);
  readonly caption = 'PELARIN_RENTHOUSE_ROOMS';

  readonly rooms_data = signal<readonly RoomPersons[]>(newRooms(1));
  readonly rooms_person_number = signal(1);
  readonly rooms_number_list = computed(() => roomChoices(this.translate));
  /**
   * Finds the choice by position, so the choices must start at one room and rise by one: three
   * rooms take index 2. A value set by hand lasts until the rooms or the choices change.
   */
  readonly rooms_number_value = linkedSignal(() => this.rooms_number_list()[this.rooms_data().length - 1]);

  getPersonsOfRooms(): void {
    const counts = this.rooms_data().flatMap((room) => Object.values(room));
    // Rooms with the counts 2, 1 and 1, 0 give 4. Without a start value, `reduce` throws on an
    // empty list, so at least one room must remain.
    this.rooms_person_number.set(counts.reduce((sum, count) => sum + count));
  }

  override parts(): readonly FieldPart[] {
    return [
      { icon: 'bed-outline', label: this.caption, figure: this.rooms_data().length },
      { icon: 'people-outline', label: 'CONTACT_OFFER_LABEL_PERSONS', figure: this.rooms_person_number() },
    ];
  }

  override choose(): Promise<boolean> {
    return this.isChangedBy(this.dialogs.ask(RoomPersonsModal, { page: this }, { label: this.caption }));
  }

  override query(): AppListQuery {
    return { rooms_number: this.rooms_data().length, rooms_data: [...this.rooms_data()] };
  }

  override clear(): void {
    this.rooms_data.set(newRooms(1));
    this.getPersonsOfRooms();
  }
}
