import { Directive } from '@angular/core';
import { FormField, FormSection } from '../../form/form-field';
import { Values } from '../../form/form-values';
import { period, targetMove } from './report-fields';
import { ReportPage } from './report-page';

const general: FormSection = {
  title: 'CONFIG_DIV_GENERAL',
  fields: [
    { name: 'monthly_comparison', label: 'RPT_ACCOUNTING_MONTHLY_COMPARISON', type: 'toggle' },
    { name: 'debit_credit', label: 'CRM_ACCOUNTING_RPT_DISPLAY_DEBITCREDIT_COLUMNS', type: 'toggle' },
  ],
};

/** The form of a financial statement. `first` are additional fields at the top. */
export const getSections = (...first: FormField[]): readonly FormSection[] => [
  { fields: [...first, targetMove, ...period] },
  general,
];

/** Base of the financial statements, which the server creates with the same wizard. */
@Directive()
export abstract class StatementPage extends ReportPage {
  readonly sections = getSections();
  protected readonly model = 'accounting.report';
  /** The id of the statement on the server. */
  protected abstract readonly statement: unknown;
  /** The server's code for a balance sheet ("bg") or for profit and loss ("pyg"). */
  protected readonly type_balance: 'bg' | 'pyg' = 'bg';

  protected defaults(): Values {
    return {
      account_report_id: this.statement,
      date_from_cmp: false,
      date_to_cmp: false,
      debit_credit: false,
      enable_filter: false,
      filter_cmp: 'filter_no',
      label_filter: false,
      monthly_comparison: false,
      type_balance: this.type_balance,
    };
  }
}
