/*
 * Shows one account.move record through the shared back-office view and adds a tab with its lines.
 * BackOfficeViewPage holds the record in data, from which this class derives the heading, the rows
 * and the toolbar buttons. Posting and cancelling go through onClick_Action to a server method,
 * while printing fetches a PDF from the server. The lines are rendered once data is set, and a new
 * record object makes them reload.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { showDate } from '../../core/language/show-date';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { runButton } from '../common/server/run-button';
import { BackOfficeView } from '../common/view/back-office-view';
import { BackOfficeViewPage, RecordHead, ViewedRecord } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { stateBadge } from '../common/view/state-badge';
import { EntriesStatusPipe } from '../common/view/status-pipes';
import { EntriesLineList } from './entries-line-list';
import { ServerFileService } from './server-file-service';

/**
 * Empty fields arrive as false. line_ids holds only ids; EntriesLineList reads the lines
 * themselves.
 */
interface EntryRecord extends ViewedRecord {
  name: string;
  state: string | false;
  journal_id: Many2onePair | false;
  its_template: boolean;
  date: string | false;
  ref: string | false;
  tipo_comprobante: string | false;
  no_comp: string | false;
  company_id: Many2onePair | false;
  other_info: string | false;
  line_ids: number[];
}

/** An accounting entry with its lines. Its buttons post, cancel and print it. */
@Component({
  selector: 'app-entries-view',
  imports: [BackOfficeView, EntriesLineList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-view [page]="this">
      @if (data(); as entry) {
        <accounting-entries-line-list [data]="entry" />
      }
    </app-back-office-view>
  `,
})
export class EntriesViewPage extends BackOfficeViewPage<EntryRecord> {
  private readonly files = inject(ServerFileService);
  private readonly translate = inject(TranslateService);
  private readonly status = new EntriesStatusPipe();
  private readonly trueFalse = new TrueFalsePipe();

  readonly title = 'CRM_ACCOUNTING_ENTRY';
  readonly VIEW_MODEL = 'account.move';
  protected readonly VIEW_FIELDS = OdooFieldLists.ENTRY_VIEW_FIELDS;

  /**
   * The title is the raw name, so a draft is headed "/".
   */
  protected override head({ name, state }: EntryRecord): RecordHead {
    return { title: name, badge: stateBadge(state, this.status) };
  }

  /**
   * Adds the tab for the journal items, labelled by a translation key.
   */
  protected override moreTabs() {
    return [{ value: 'product', label: 'CRM_JOURNALENTRIES_JOURNALITEMS' }];
  }

  /**
   * The other information is passed as html instead of value because it holds markup. The template
   * flag goes through the pipe, so that false appears as a word and not as an empty value.
   */
  protected rows(entry: EntryRecord): RecordRow[] {
    return [
      pairRow('CRM_JOURNALENTRIES_TYPE', entry.journal_id),
      { label: 'CRM_JOURNALENTRIES_TEMPLATE', value: this.trueFalse.transform(entry.its_template) },
      { label: 'COMUN_DATE', value: showDate(entry.date, 'DD/MM/YYYY HH:mm:ss', true) },
      { label: 'CRM_JOURNALENTRIES_REFERENCE', value: entry.ref },
      { label: 'CRM_JOURNALENTRIES_VOUCHERTYPE', value: entry.tipo_comprobante },
      { label: 'CRM_JOURNALENTRIES_COMP', value: entry.no_comp },
      pairRow('MENU_LABEL_COMPANY', entry.company_id),
      { label: 'CRM_JOURNALENTRIES_OTHERINFO', html: entry.other_info },
    ];
  }

  /**
   * There are no buttons until the entry has loaded. A draft then offers Post and Print, a posted
   * entry Cancel and Print, and one in any other state only Print.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const entry = this.data();
    if (!entry) return [];
    const { id, state, name } = entry;
    const press = (label: string, method: string): ViewToolbarButton => ({
      label,
      ask: true,
      // Works on the entry that was current when the buttons were built, so they have to be built
      // again after the record changes.
      handler: () => this.onClick_Action(entry, method),
    });
    return [
      ...(state === 'draft' ? [press('CRM_JOURNALENTRIES_POST', 'post')] : []),
      ...(state === 'posted' ? [press('CRM_JOURNALENTRIES_CANCEL', 'button_cancel')] : []),
      { label: 'CRM_PRINT', ask: true, handler: () => this.onClick_Print(id, name) },
    ];
  }

  /**
   * The method name is that of a method on the server's model, 'post' or 'button_cancel'. The call
   * runs inside change, which receives the entry it affects. The user id is passed twice, within
   * the context and as a separate argument.
   */
  private onClick_Action(entry: EntryRecord, method: string): Promise<void> {
    const { uid } = this.odoo.getContext();
    const context = { search_default_misc_filter: 1, uid };
    return this.change(entry, () => runButton(this.odoo, this.VIEW_MODEL, method, entry.id, context, uid));
  }

  /**
   * The report is addressed by the record id, which drafts have too, so an entry can be printed
   * before it has a number.
   */
  private async onClick_Print(id: number, name: string): Promise<void> {
    const path = `/report/pdf/multi_l10n_base.multi_account_move_report/${id}`;
    // The number keeps the file from replacing that of another entry. Drafts are all called "/".
    const number = name === '/' ? id : name.replaceAll('/', '-');
    // Slashes would act as folder separators in a file name, so "BNK/12/7" becomes "BNK-12-7". A
    // draft with id 42 gets "42". The translated prefix makes the name depend on the app's
    // language.
    const file = `${this.translate.instant('CRM_ACCOUNTING_ENTRY')} ${number}.pdf`;
    await this.loading.during(() => this.files.saveandOpen(path, file, 'application/pdf'));
  }
}
