import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { ListEnd } from './list-end';

const portion = 40;

/**
 * Placed below a long list, which would take seconds to draw at once. `drawn` says how many of its entries to draw: more
 * when the end of these is nearly visible, and never fewer, so that the user's place in the list stays.
 */
@Component({
  selector: 'app-portions',
  imports: [ListEnd],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- An element for each portion, as only a new one reports that it is still visible. -->
    @for (end of ends(); track end) {
      <app-list-end (reached)="drawn.set(end + portion)" />
    }
  `,
})
export class Portions {
  /** The number of entries in the list. */
  readonly total = input.required<number>();
  readonly drawn = signal(portion);

  protected readonly portion = portion;
  protected readonly ends = computed(() => (this.drawn() < this.total() ? [this.drawn()] : []));
}
