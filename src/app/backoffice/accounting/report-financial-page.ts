/*
 * Lets the user pick a statement from a list read from the server and then uses the common
 * statement form. The list is loaded when the page opens, and the choice is turned into an id
 * before the download.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toIds, Values } from '../../form/form-values';
import { WholeList } from '../../form/whole-list';
import { ReportForm } from './report-form';
import { getSections, StatementPage } from './statement-page';

/** Any financial statement without a page of its own. */
@Component({
  selector: 'app-report-financial',
  imports: [ReportForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-report-form [page]="this" />',
})
export class ReportFinancialPage extends StatementPage {
  /**
   * Stands above `sections`, whose initializer already reads it.
   */
  private readonly reports = new WholeList(() => {
    const args = [
      ['parent_id', '=', false],
      ['have_menu', '!=', true],
    ];
    return this.odoo.callList('account.financial.report', 'name_search', [], { args, context: {}, name: '' });
  });

  readonly title = 'CRM_ACCOUNTING_RPT_FINANCIAL';
  /**
   * Replaces the sections that `StatementPage` has built without a list.
   */
  override readonly sections = getSections({
    name: 'account_report_id',
    label: 'CRM_ACCOUNTING_RPT_FINANCIAL',
    list: this.reports,
    confirm: true,
  });
  protected override readonly fileFields = ['filename', 'display_name'];

  /** Undefined because the user picks the statement in the form. */
  protected readonly statement = undefined;

  /**
   * `ngOnInit` doesn't wait for this promise, so a failed load has to be caught here.
   */
  protected override getReportData(): Promise<unknown> {
    return this.reports.load().catch((error) => this.loading.showError(error));
  }

  /**
   * Without a chosen statement the result is undefined, and the download doesn't start.
   */
  protected override getValues(): Values | undefined {
    const { account_report_id } = this.data();
    return account_report_id ? { ...this.data(), account_report_id: toIds(account_report_id) } : undefined;
  }
}
