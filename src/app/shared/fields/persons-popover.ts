import { ChangeDetectionStrategy, Component, computed, input, Signal, WritableSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PopoverOk } from '../dialogs/popover-ok';
import { CounterRow } from './counter-row';

export interface PersonCounts {
  readonly adults: WritableSignal<number>;
  readonly children: WritableSignal<number>;
  readonly babies: WritableSignal<number>;
}

/** The page or filter that opens the popover: its own counts and, if it has rooms, the counts of each room. */
export interface PersonsPage extends PersonCounts {
  readonly habs?: Signal<readonly PersonCounts[]>;
}

/** Counters in a popover. Each tap changes the count of the page at once. OK closes the popover with true. */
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
  /** The number of the room to edit, from 1. Without it, the popover edits the counts of the page itself. */
  readonly habposition = input<number>();

  protected readonly counts = computed((): PersonCounts | undefined => {
    const position = this.habposition();
    return position ? this.page()?.habs?.()[position - 1] : this.page();
  });
}
