/*
 * Defines the trial balance form from shared fields alone. It has no lists to load and no values
 * to convert, so `ReportPage` sends the form as it is held.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Values } from '../../form/form-values';
import { displayAccount, period, targetMove } from './report-fields';
import { ReportForm } from './report-form';
import { ReportPage } from './report-page';

/** Total debits and credits of each account. */
@Component({
  selector: 'app-report-trial-balance',
  imports: [ReportForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-report-form [page]="this" />',
})
export class ReportTrialBalancePage extends ReportPage {
  readonly title = 'CRM_ACCOUNTING_RPT_TRIAL_BALANCE';
  readonly sections = [{ fields: [targetMove, displayAccount, ...period] }];
  protected readonly model = 'account.balance.report';

  /**
   * The dates and `target_move` keep the presets of `ReportPage`, since they aren't named here.
   */
  protected defaults(): Values {
    return { display_account: 'movement' };
  }
}
