import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { LodgingListFilter } from '../../src/app/catalogue/lodging/lodging-list-filter';
import { PackageListFilter } from '../../src/app/catalogue/package/package-list-filter';

/** A filter as above a list, and the events that the list would receive. */
@Component({
  selector: 'app-filter-sample',
  imports: [IonContent, IonHeader, JsonPipe, LodgingListFilter, PackageListFilter],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      @if (kind === 'lodging') {
        <filter-lodging-list
          (ChangeListGroup)="log($event)"
          (ChangeListOrder)="log($event)"
          (ChangeListFilter)="log({ search: $event.search, ...$event.getConditions() })"
        />
      } @else {
        <filter-package-list (ChangeListFilter)="log({ search: $event.search, ...$event.getConditions() })" />
      }
    </ion-header>
    <ion-content class="ion-padding">
      <pre>{{ events() | json }}</pre>
    </ion-content>
  `,
})
export class FilterSample {
  protected readonly kind: string = inject(ActivatedRoute).snapshot.params['kind'];
  protected readonly events = signal<readonly unknown[]>([]);

  protected log(event: unknown): void {
    this.events.update((events) => [...events, event]);
  }
}
