/*
 * Builds the general ledger form, with a selection of journals beside the shared fields. On
 * opening, the server's proposal of journals is read and becomes the list. Before the download,
 * the selection is rewritten as a command that the wizard accepts for a many2many field.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UserText } from '../../core/dialogs/user-text';
import { Many2onePair } from '../../core/server/records';
import { FormSection } from '../../form/form-field';
import { toIds, Values } from '../../form/form-values';
import { WholeList } from '../../form/whole-list';
import { displayAccount, period, targetMove } from './report-fields';
import { ReportForm } from './report-form';
import { ReportPage } from './report-page';

class JournalList extends WholeList {
  /** All journals are selected until the user changes the selection. */
  override shown(value: unknown): unknown {
    // Only null and undefined fall back to all entries: an empty array is a choice of the user and
    // stays empty. Until the list is loaded, nothing is selected.
    return super.shown(value ?? this.entries() ?? []);
  }
}

/** All movements of all accounts. */
@Component({
  selector: 'app-report-general-ledger',
  imports: [ReportForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-report-form [page]="this" />',
})
export class ReportGeneralLedgerPage extends ReportPage {
  /**
   * `getJournals` reads `model`, which is set further down. That works since the function runs at
   * loading, not while the fields are initialized.
   */
  private readonly journals = new JournalList(() => this.getJournals());

  readonly title = 'CRM_ACCOUNTING_RPT_GENERAL_LEDGER';
  readonly sections: FormSection[] = [
    {
      fields: [
        targetMove,
        displayAccount,
        {
          name: 'sortby',
          label: 'CRM_ACCOUNTING_RPT_ORDER_BY',
          type: 'radio',
          options: [
            { value: 'sort_date', label: 'CRM_ACCOUNTING_RPT_ORDER_BY_DATE' },
            { value: 'sort_journal_partner', label: 'CRM_ACCOUNTING_RPT_ORDER_BY_JOURNAL_PARTNER' },
          ],
        },
        ...period,
        {
          name: 'journal_ids',
          label: 'CRM_ACCOUNTING_RPT_JOURNALS',
          list: this.journals,
          multiple: true,
          confirm: true,
        },
      ],
    },
  ];
  protected readonly model = 'account.report.general.ledger';

  /**
   * `initial_balance` has no field in the form, so it is sent as false.
   */
  protected defaults(): Values {
    return { display_account: 'movement', sortby: 'sort_journal_partner', initial_balance: false };
  }

  protected override getReportData(): Promise<unknown> {
    return this.loading.during(() => this.journals.load());
  }

  /**
   * The untouched selection exists only in what the list shows, not in `data`, so it is asked of
   * the list here.
   */
  protected override getValues(): Values {
    const chosen = toIds(this.journals.shown(this.data()['journal_ids']));
    // Command 6 replaces the whole set of linked records. With journals 3 and 5 selected, `[[6,
    // false, [3, 5]]]` is sent.
    return { ...this.data(), journal_ids: [[6, false, chosen]] };
  }

  /** The journals that the server proposes for the report. */
  private async getJournals(): Promise<Many2onePair[]> {
    const { journal_ids } = await this.odoo.call<Values>(this.model, 'default_get', [['journal_ids']]);
    // An empty proposal counts as a failure.
    if (!Array.isArray(journal_ids) || !journal_ids.length) throw new UserText();
    const ids = toIds(journal_ids) as number[];
    // The proposal is used only for its ids, so the names for the list are read separately.
    const journals = await this.odoo.read<{ id: number; display_name: string }>('account.journal', ids, [
      'display_name',
      'name',
    ]);
    return journals.map(({ id, display_name }) => [id, display_name]);
  }
}
