/*
 * Configures the shared back-office list for the account.move model. BackOfficeListPage supplies
 * the common list behaviour, and this class fills in the model, fields, search, sorting, filters
 * and groups, and turns each row into a card. The template passes the page itself to
 * BackOfficeList, which reads these settings from it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, groupBy, recentDays } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { RecordList } from '../common/list/record-list';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { stateBadge } from '../common/view/state-badge';
import { EntriesStatusPipe } from '../common/view/status-pipes';

/**
 * Fields that may be empty hold false instead of null, which the && chains in card rely on.
 */
interface EntryRow {
  id: number;
  name: string;
  partner_id: Many2onePair | false;
  journal_id: Many2onePair | false;
  no_comp: string | false;
  date: string | false;
  amount: number;
  state: string | false;
}

const amount: ListSum = { field: 'amount', label: 'CRM_AMOUNT', isMoney: true };

/** Accounting entries of all journals. */
@Component({
  selector: 'app-entries-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class EntriesListPage extends BackOfficeListPage<EntryRow> {
  /**
   * Must stay above groupLabels, because class fields are initialised in order and groupLabels
   * reads this one. The same pipe serves the card badges and the state groups, so both use the
   * same wording.
   */
  private readonly status = new EntriesStatusPipe();

  readonly title = 'CRM_ACCOUNTING_ENTRIES';
  protected readonly model = 'account.move';
  protected readonly fields = OdooFieldLists.ENTRY_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'partner_id'];
  override readonly sums = [amount];
  protected override readonly groupLabels = { state: this.status };
  protected override readonly ordersGroups = false;
  protected readonly viewRoute = '/app/accounting/entries-view';
  /**
   * True only for a list that belongs to a group; the ungrouped list gets false.
   */
  override readonly canEdit = ({ group }: RecordList<EntryRow>) => !!group;

  /**
   * An empty domain matches every entry, so drafts and posted entries of all journals appear until
   * a filter is chosen.
   */
  protected domain(): Domain {
    return [];
  }

  /**
   * With bin_size, Odoo returns the size of binary fields instead of their content, which keeps
   * the rows small.
   */
  protected override context() {
    return { search_default_misc_filter: 1, bin_size: true, tz: false };
  }

  /** While a search is active, other options reload the list without the loading overlay, as typing does. */
  override initLoadData(): Promise<void> {
    // An empty search text is falsy and takes the inherited way.
    return this.searchText() ? this.load() : super.initLoadData();
  }

  /**
   * Missing values pass through as false rather than as text. A pair such as [7, 'Bank'] shows its
   * name, 'Bank', and an amount of 0 stays the number 0 instead of being formatted as money.
   */
  card(entry: EntryRow): RecordCardData {
    return {
      title: entry.name,
      subtitle: entry.partner_id && entry.partner_id[1],
      badge: stateBadge(entry.state, this.status),
      amount: entry.amount && showMoney(entry.amount),
      facts: [
        {
          icon: 'book-outline',
          label: 'CRM_JOURNALENTRIES_TYPE',
          value: entry.journal_id && entry.journal_id[1],
        },
        { icon: 'document-text-outline', label: 'CRM_JOURNALENTRIES_COMP', value: entry.no_comp },
        {
          icon: 'calendar-outline',
          value: entry.date && showDate(entry.date, 'DD/MM/YYYY HH:mm:ss', true),
        },
      ],
    };
  }

  /**
   * The field names go to the server, so they must be ones it can sort by; the labels are
   * translation keys.
   */
  protected override orders(): ListOrderOption[] {
    return [
      ...byDate('date'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ('COMUN_USER', 'partner_id'),
      ...this.byTotal('amount'),
    ];
  }

  /**
   * Journal filters follow the relation to the journal's type: inJournals('SALES_TITLE', 'sale')
   * gives [['journal_id.type', '=', 'sale']]. They therefore cover all journals of that type, not
   * a single one.
   */
  protected override filters(): ListFilterOption[] {
    const inJournals = (name: string, type: string): ListFilterOption => ({
      name,
      domain: [['journal_id.type', '=', type]],
    });
    return [
      { name: 'CRM_JOURNALENTRIES_FILTER_TEMPLATE', domain: [['its_template', '=', true]] },
      { name: 'CRM_JOURNALENTRIES_STATUS_NOT_ACCOUNTED', domain: [['state', '=', 'draft']] },
      { name: 'CRM_JOURNALENTRIES_STATUS_ACCOUNTED', domain: [['state', '=', 'posted']] },
      inJournals('SALES_TITLE', 'sale'),
      inJournals('PURCHASES_TITLE', 'purchase'),
      inJournals('CRM_JOURNALENTRIES_FILTER_BANKOP', 'bank'),
      inJournals('CRM_JOURNALENTRIES_FILTER_CASHOP', 'cash'),
      inJournals('CRM_JOURNALENTRIES_FILTER_MISCELLANEOSOP', 'general'),
      ...dateFilters('date', ...recentDays),
    ];
  }

  /**
   * Grouping by state yields raw values such as 'draft', for which groupLabels holds the status
   * pipe. The voucher type is grouped by a field that the cards do not show.
   */
  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMMERCIAL_PARTNER', 'partner_id'),
      groupBy('CRM_JOURNALENTRIES_TRANSACTIONTYPE', 'journal_id'),
      groupBy('CRM_JOURNALENTRIES_VOUCHERTYPE', 'tipo_comprobante'),
      groupBy('CRM_COMUN_COMPANY', 'company_id'),
      groupBy('COMUN_STATUS', 'state'),
      groupBy('COMUN_DATE', 'date'),
    ];
  }
}
