import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { LatestLoad, overtaken } from '../../src/app/core/async/latest-load';
import { OdooService } from '../../src/app/core/server/odoo-service';
import { Many2onePair } from '../../src/app/core/server/records';
import { EntriesNeeded, SearchSelect } from '../../src/app/shared/fields/search-select';

interface Destiny {
  id: number;
  name: string;
}

/** The selection list in the variants that filters and forms use. */
@Component({
  selector: 'app-select-sample',
  imports: [IonButton, IonContent, SearchSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-search-select
        label="Town"
        [entries]="towns"
        canClear
        [(value)]="town"
        (valueChange)="log('town', $event)"
        (closed)="log('closed')"
      />
      <app-search-select
        label="Zones, destinies, places, lodgings"
        keyField="vid"
        textField="text"
        [entries]="origins"
        [(value)]="origin"
      />
      <app-search-select
        label="Tags"
        multiple
        confirm
        [entries]="tags"
        [(value)]="chosenTags"
        (valueChange)="log('tags', $event)"
      />
      <app-search-select
        label="Destiny"
        confirm
        [entries]="destinies()"
        [hasMore]="hasMore()"
        [busy]="busy()"
        [failed]="failed()"
        [(value)]="destiny"
        (entriesNeeded)="getDestinies($event)"
      />
      <app-search-select label="State" [entries]="[]" [disabled]="true" [(value)]="town" />

      <ion-button (click)="order.open()">Order: {{ ordering() }}</ion-button>
      <app-search-select
        #order
        label="Order"
        hidden
        multiple
        canClear
        [searchable]="false"
        [entries]="orderings"
        [(value)]="orders"
        (closed)="log('closed')"
      />
      <output>{{ events().join(' ') }}</output>
    </ion-content>
  `,
})
export class SelectSample {
  private readonly odoo = inject(OdooService);
  private readonly load = new LatestLoad();

  protected readonly events = signal<string[]>([]);

  protected readonly towns = Array.from({ length: 2000 }, (_, id): Many2onePair => [
    id,
    id ? `Pueblo ${id}` : 'Cancún',
  ]);
  protected readonly town = signal<Many2onePair | null>([9999, 'Villa de Arriba']);

  protected readonly origins = ['Zone', 'Destiny'].flatMap((text, group) =>
    [1, 2, 3].map((id) => ({ vid: `${id}${group}`, id, text: `${text} ${id}`, group: { id: group, text } })),
  );
  protected readonly origin = signal<(typeof this.origins)[number] | undefined>(undefined);

  protected readonly tags: Many2onePair[] = [
    [1, 'Beach'],
    [2, 'Mountain'],
    [3, 'A very long tag about quiet holidays in the countryside'],
  ];
  /** The second tag is not among the loaded entries. */
  protected readonly chosenTags = signal<(Many2onePair | number)[]>([[1, 'Beach'], 77]);

  protected readonly orderings = [
    { id: 1, name: 'Name A-Z' },
    { id: 2, name: 'More seen' },
  ];
  protected readonly orders = signal<{ id: number; name: string }[]>([]);
  protected readonly ordering = computed(() =>
    this.orders()
      .map(({ name }) => name)
      .join(),
  );

  protected readonly destinies = signal<Destiny[]>([]);
  protected readonly destiny = signal<Destiny | null>(null);
  protected readonly hasMore = signal(true);
  protected readonly busy = signal(false);
  protected readonly failed = signal(false);

  protected async getDestinies({ text, next }: EntriesNeeded): Promise<void> {
    const shown = next ? this.destinies() : [];
    this.destinies.set(shown);
    this.busy.set(true);
    this.failed.set(false);
    try {
      const page = await this.load.run(() =>
        this.odoo.searchRead4List<Destiny>(
          'travel.destiny',
          [['name', 'ilike', text]],
          ['id', 'name'],
          {},
          '',
          shown.length,
          5,
        ),
      );
      if (page === overtaken) return;
      this.destinies.set([...shown, ...page.records]);
      this.hasMore.set(page.records.length === 5);
    } catch {
      this.failed.set(true);
    }
    this.busy.set(false);
  }

  protected log(name: string, value?: unknown): void {
    this.events.update((events) => [...events, value === undefined ? name : `${name}=${JSON.stringify(value)}`]);
  }
}
