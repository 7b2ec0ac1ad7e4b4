/*
 * Reads the lines of one entry by their ids and shows each as a card. The data input drives a
 * RelatedList, whose entries feed the loop in the template, and factsOf turns each line into the
 * facts on its card. The same list object goes to ListState.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { OdooService } from '../../core/server/odoo-service';
import { Many2onePair } from '../../core/server/records';
import { OrderLineCard, OrderLineFact } from '../../shared/records/order-line-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { ListState } from '../common/view/list-state';
import { RelatedList } from '../common/view/related-list';

/**
 * Odoo sends false for an empty field, hence the unions with false. A many2one value is a pair of
 * id and display name.
 */
interface EntryLine {
  id: number;
  name: string | false;
  partner_id: Many2onePair | false;
  account_id: Many2onePair | false;
  debit: number;
  credit: number;
  date_maturity: string | false;
}

/** The lines of an accounting entry. */
@Component({
  selector: 'accounting-entries-line-list',
  imports: [ListState, OrderLineCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (line of lines.entries(); track line.id) {
      <app-order-line-card [name]="line.name || '--'" [facts]="factsOf(line)" />
    }
    <app-list-state [list]="lines" />
  `,
  styles: `
    :host {
      display: block;
      padding: 8px 0 16px;
    }
  `,
})
export class EntriesLineList {
  private readonly odoo = inject(OdooService);

  /** The entry. Each new object reloads the lines. */
  readonly data = input.required<{ line_ids: number[] }>();
  /**
   * The reader uses only line_ids, so the parent can pass a whole entry record.
   */
  protected readonly lines = new RelatedList(this.data, ({ line_ids }) =>
    this.odoo.read<EntryLine>('account.move.line', line_ids, OdooFieldLists.ENTRY_LINE_FIELDS),
  );

  protected factsOf(line: EntryLine): OrderLineFact[] {
    const { partner_id, account_id, debit, credit, date_maturity } = line;
    // A missing pair stays false and is filtered out below, while a pair with an empty name still
    // appears, as "--".
    const name = (icon: string, label: string, pair: Many2onePair | false) => ({
      icon,
      label,
      value: pair && (pair[1] || '--'),
      isWide: true,
    });
    // Facts without a value are dropped: a line with no partner and no due date keeps only its
    // account and amounts. Debit and credit are formatted before the test, so a 0 is judged by its
    // text and not as a number.
    return [
      name('business-outline', 'CRM_COMMERCIAL_PARTNER', partner_id),
      name('document-outline', 'CRM_SALE_ORDENLINE_ACCOUNT', account_id),
      { icon: 'arrow-down-outline', label: 'CRM_JOURNALENTRIES_DEBIT', value: showMoney(debit) },
      { icon: 'arrow-up-outline', label: 'CRM_JOURNALENTRIES_CREDIT', value: showMoney(credit) },
      {
        icon: 'calendar-outline',
        label: 'CRM_JOURNALENTRIES_DUEDATE',
        value: date_maturity && showDate(date_maturity, 'DD/MM/YYYY', true),
      },
    ].filter((fact): fact is typeof fact & OrderLineFact => !!fact.value);
  }
}
