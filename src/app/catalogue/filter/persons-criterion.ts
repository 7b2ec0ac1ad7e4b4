/*
 * Keeps three counts and hands itself to the popover as its page, so that both work on the same
 * signals. The field shows one total, while the query sends the counts apart.
 */
import { inject, signal } from '@angular/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { PersonsPage, PersonsPopover } from '../../shared/fields/persons-popover';
import { AppListQuery } from '../services/catalogue-query';
import { FieldPart, FilterCriterion } from './filter-criterion';

/** The number of adults, children and babies. */
export class PersonsCriterion extends FilterCriterion implements PersonsPage {
  private readonly dialogs = inject(DialogService);
  readonly caption = 'CONTACT_OFFER_LABEL_PERSONS';

  readonly adults = signal(1);
  readonly children = signal(0);
  readonly babies = signal(0);

  override parts(): readonly FieldPart[] {
    // Two adults, one child and one baby give the figure 4.
    const figure = this.adults() + this.children() + this.babies();
    return [{ icon: 'people-outline', label: this.caption, figure }];
  }

  /**
   * When the promise gives true, `QuickFilterPanel` calls `onChangeFilters`, which makes the list
   * reload.
   */
  override choose(tap: Event): Promise<boolean> {
    const options = { label: this.caption, cssClass: 'personCounterPopover' };
    return this.isChangedBy(this.dialogs.ask(PersonsPopover, { page: this }, options, tap));
  }

  override query(): AppListQuery {
    return { adults: this.adults(), children: this.children(), babies: this.babies() };
  }

  /**
   * Must match the starting values of the signals above.
   */
  override clear(): void {
    this.adults.set(1);
    this.children.set(0);
    this.babies.set(0);
  }
}
