/*
 * Presets the statement form for profit and loss, from the start of the current year until today.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { environment } from '../../../environments/environment';
import { dayjs } from '../../core/language/dates';
import { Values } from '../../form/form-values';
import { ReportForm } from './report-form';
import { StatementPage } from './statement-page';

/** Income and expenses of the company. */
@Component({
  selector: 'app-report-profit-and-loss',
  imports: [ReportForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-report-form [page]="this" />',
})
export class ReportProfitAndLossPage extends StatementPage {
  readonly title = 'CRM_ACCOUNTING_RPT_PROFIT_AND_LOSS';
  protected readonly statement = environment.statements.profitAndLoss;
  /**
   * `defaults` reads this in `ngOnInit`, when the override of "bg" is in place.
   */
  protected override readonly type_balance = 'pyg';

  protected override defaults(): Values {
    // The digits after `YYYY` are literal: any day in 2024 gives `2024-01-01`.
    return { ...super.defaults(), date_from: dayjs().format('YYYY-01-01') };
  }
}
