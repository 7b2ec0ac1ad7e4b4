import { ChangeDetectionStrategy, Component } from '@angular/core';
import { environment } from '../../../environments/environment';
import { Values } from '../../form/form-values';
import { ReportForm } from './report-form';
import { StatementPage } from './statement-page';

/** Assets and liabilities of the company. */
@Component({
  selector: 'app-report-balance-sheet',
  imports: [ReportForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-report-form [page]="this" />',
})
export class ReportBalanceSheetPage extends StatementPage {
  readonly title = 'CRM_ACCOUNTING_RPT_BALANCE_SHEET';
  protected readonly statement = environment.statements.balanceSheet;

  /** Without a start date, the balances include all earlier entries. */
  protected override defaults(): Values {
    return { ...super.defaults(), date_from: false };
  }
}
