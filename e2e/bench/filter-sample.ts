import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { LodgingListFilter } from '../../src/app/catalogue/lodging/lodging-list-filter';
import { PackageListFilter } from '../../src/app/catalogue/package/package-list-filter';

/** A filter in its place above a list, and below it all that the list is told. */
@Component({
  selector: 'app-filter-sample',
  imports: [IonContent, IonHeader, JsonPipe, LodgingListFilter, PackageListFilter],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      @if (kind === 'lodging') {
        <filter-lodging-list
          (ChangeListGroup)="tell($event)"
          (ChangeListOrder)="tell($event)"
          (ChangeListFilter)="tell({ search: $event.search, ...$event.asked() })"
        />
      } @else {
        <filter-package-list (ChangeListFilter)="tell({ search: $event.search, ...$event.asked() })" />
      }
    </ion-header>
    <ion-content class="ion-padding">
      <pre>{{ told() | json }}</pre>
    </ion-content>
  `,
})
export class FilterSample {
  protected readonly kind: string = inject(ActivatedRoute).snapshot.params['kind'];
  protected readonly told = signal<readonly unknown[]>([]);

  protected tell(event: unknown): void {
    this.told.update((events) => [...events, event]);
  }
}
