import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { RoomPersonsModal, RoomsPage } from '../../src/app/catalogue/filter/room-persons-modal';
import { DialogService } from '../../src/app/core/dialogs/dialog-service';
import { PersonsPage, PersonsPopover } from '../../src/app/shared/fields/persons-popover';
import { newRooms, NumberChoice, RoomPersons } from '../../src/app/shared/fields/room-rows';

/** Opens the dialogs for persons and rooms as a list's filter does, and counts how often OK closes them. */
@Component({
  selector: 'app-travellers-sample',
  imports: [IonButton, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-button (click)="openPersons($event)">Persons: {{ adults() }} {{ children() }} {{ babies() }}</ion-button>
      <ion-button (click)="openPersons($event, 2)">
        Second room: {{ habs()[1].adults() }} {{ habs()[1].children() }} {{ habs()[1].babies() }}
      </ion-button>
      <ion-button (click)="openRooms()">Rooms: {{ rooms_number_value()[0] }}, {{ rooms_person_number() }}</ion-button>
      <p>{{ confirmed() }} confirmed</p>
      <pre>{{ sent() }}</pre>
    </ion-content>
  `,
})
export class TravellersSample implements PersonsPage, RoomsPage {
  private readonly dialogs = inject(DialogService);

  readonly adults = signal(1);
  readonly children = signal(0);
  readonly babies = signal(0);
  readonly habs = signal([1, 2].map(() => ({ adults: signal(1), children: signal(0), babies: signal(0) })));

  readonly rooms_number_list = signal<NumberChoice[]>([1, 2, 3, 4, 5].map((count) => [count, `${count} Rooms`]));
  readonly rooms_number_value = signal(this.rooms_number_list()[0]);
  readonly rooms_data = signal<readonly RoomPersons[]>([]);
  readonly rooms_person_number = signal(0);

  protected readonly confirmed = signal(0);
  protected readonly sent = computed(() => JSON.stringify(this.rooms_data()));

  getPersonsOfRooms(): void {
    if (!this.rooms_data().length) this.rooms_data.set(newRooms(1));
    const counts = this.rooms_data().flatMap((room) => Object.values(room));
    this.rooms_person_number.set(counts.reduce((sum, count) => sum + count));
  }

  protected async openPersons(event: Event, habposition?: number): Promise<void> {
    const options = { label: 'Persons', cssClass: 'personCounterPopover' };
    if (await this.dialogs.ask(PersonsPopover, { page: this, habposition }, options, event))
      this.confirmed.update((confirmed) => confirmed + 1);
  }

  protected async openRooms(): Promise<void> {
    const options = { label: 'Rooms', cssClass: 'customAlertBig' };
    if (await this.dialogs.ask(RoomPersonsModal, { page: this }, options))
      this.confirmed.update((confirmed) => confirmed + 1);
  }
}
