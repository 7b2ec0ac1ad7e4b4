import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit, Signal, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { MovingControls } from '../../core/navigation/ignore-double-taps';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { DialogHeader } from '../../shared/dialogs/dialog-header';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { FlightRecord } from '../services/flight-data-service';
import { FlightCard } from './flight-card';

const portion = 20;

/** What the dialog needs of the page below it: the flights found and those selected. */
export interface FlightPicks {
  readonly datas_go: Signal<readonly FlightRecord[]>;
  readonly datas_return: Signal<readonly FlightRecord[]>;
  readonly selected_item_go: Signal<FlightRecord | null>;
  readonly selected_item_return: Signal<FlightRecord | null>;
  itemGoSelected(flight: FlightRecord): void;
  itemReturnSelected(flight: FlightRecord): void;
}

/** The flights of one direction. A tap selects a flight on the page at once. */
@Component({
  selector: 'app-modal-flight-list',
  imports: [DialogFooter, DialogHeader, FlightCard, InfoBoxComponent, IonContent, ListEnd, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-dialog-header [heading]="go() ? 'PELARIN_GO_FLIGHT' : 'PELARIN_RETURN_FLIGHT'" (closeClicked)="close(false)" />
    <ion-content>
      @for (flight of flights().slice(0, shown()); track flight.id) {
        <app-flight-card [flight]="flight" [checked]="flight.id === selected()?.id" (click)="pick(flight)" />
      } @empty {
        <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
      }
      @if (shown() < flights().length) {
        <app-list-end (reached)="showMore()" />
      }
    </ion-content>
    <app-dialog-footer (done)="close(true)" />
  `,
  styles: `
    ion-content {
      --padding-start: 8px;
      --padding-end: 8px;
      --padding-bottom: 16px;
    }

    app-flight-card {
      margin-bottom: 12px;
    }
  `,
})
export class FlightListModal implements OnInit {
  private readonly modals = inject(ModalController);

  /** True for the outbound flights, false for the return flights. */
  readonly go = input.required<boolean>();
  readonly page = input.required<FlightPicks>();

  protected readonly flights = computed(() => (this.go() ? this.page().datas_go() : this.page().datas_return()));
  protected readonly selected = computed(() =>
    this.go() ? this.page().selected_item_go() : this.page().selected_item_return(),
  );

  /** The number of visible flights. A phone would need many seconds to draw hundreds. */
  protected readonly shown = signal(portion);

  /** The second tap of a double tap would clear the selection, or hit another card if the list has changed. */
  private readonly cards = new MovingControls();

  ngOnInit(): void {
    const selected = this.flights().findIndex(({ id }) => id === this.selected()?.id);
    this.shown.set(Math.max(portion, selected + 1));
  }

  protected showMore(): void {
    this.shown.update((count) => count + portion);
  }

  protected pick(flight: FlightRecord): void {
    if (this.cards.haveJustMoved()) return;
    this.cards.move();
    if (this.go()) this.page().itemGoSelected(flight);
    else this.page().itemReturnSelected(flight);
  }

  protected close(isDone: boolean): void {
    void this.modals.dismiss(isDone);
  }
}
