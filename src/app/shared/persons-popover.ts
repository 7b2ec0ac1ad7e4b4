import { ChangeDetectionStrategy, Component, computed, input, Signal, WritableSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CounterRow } from './counter-row';
import { PopoverOk } from './popover-ok';

export interface PersonCounts {
  readonly adults: WritableSignal<number>;
  readonly children: WritableSignal<number>;
  readonly babies: WritableSignal<number>;
}

/** What a page or filter has that opens the popover: its own counts and, where it has rooms, those of each room. */
export interface PersonsPage extends PersonCounts {
  readonly habs?: Signal<readonly PersonCounts[]>;
}

/** Three counters over the page that opened them. Each tap changes the page's count; OK closes with the result true. */
@Component({
  selector: 'app-popover-persons, app-contact-offer-persons-modal',
  imports: [CounterRow, PopoverOk, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (counts(); as counts) {
      <app-counter-row [label]="'CONTACT_OFFER_LABEL_ADULTS' | translate" [(count)]="counts.adults" />
      <app-counter-row
        [label]="'CONTACT_OFFER_LABEL_CHILD_TOP' | translate"
        [subLabel]="'CONTACT_OFFER_LABEL_CHILD_SUB' | translate"
        [(count)]="counts.children"
      />
      <app-counter-row
        [label]="'CONTACT_OFFER_LABEL_BABIES_TOP' | translate"
        [subLabel]="'CONTACT_OFFER_LABEL_BABIES_SUB' | translate"
        [(count)]="counts.babies"
      />
      <app-popover-ok />
    }
  `,
})
export class PersonsPopover {
  readonly page = input<PersonsPage>();
  /** A room of the page, counted from 1. */
  readonly habposition = input<number>();

  protected readonly counts = computed((): PersonCounts | undefined => {
    const position = this.habposition();
    return position ? this.page()?.habs?.()[position - 1] : this.page();
  });
}
