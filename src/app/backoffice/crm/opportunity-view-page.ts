/*
 * Shows one opportunity and offers the steps that move it on: a new quotation, won, lost or
 * another stage. The record loads first, then its related names, and last the possible stages,
 * which arrive in a signal that the record carries. set_buttons derives the buttons from the
 * record and that signal. Won, lost and stage changes go through `change`, while a new quotation
 * opens a form with prepared values.
 */
import { ChangeDetectionStrategy, Component, inject, signal, Signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { OpportunityState, QuotationAutoState, RecordState } from '../../core/navigation/navigation-states';
import { toSearchResult } from '../../core/server/read-answer';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { openedFrom, runButton } from '../common/server/run-button';
import { BackOfficeView } from '../common/view/back-office-view';
import { RecordHead } from '../common/view/back-office-view-page';
import { RecordAction } from '../common/view/record-actions';
import { CrmRecord, CrmViewPage } from './crm-view-page';

interface Stage {
  id: number;
  display_name: string;
}

interface OpportunityRecord extends CrmRecord {
  stage_id: Many2onePair | false;
  /**
   * False for a lost opportunity. The head then shows the lost badge instead of the stage.
   */
  active: boolean;
  supervisory: Many2onePair | false;
  planned_revenue: number;
  probability: number;
  meeting_count: number;
  /** The number of quotations that are not confirmed yet. */
  sale_number: number;
  /** The amount of the confirmed ones. */
  sale_amount_total: number;
  next_activity_id: Many2onePair | false;
  date_action: string | false;
  title_action: string | false;
  date_deadline: string | false;
  /** The stages that the opportunity can move to. They load last. */
  statesList?: Signal<readonly Stage[]>;
}

/** An opportunity: a trip that a client may buy. */
@Component({
  selector: 'app-opportunity-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class OpportunityViewPage extends CrmViewPage<OpportunityRecord> {
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);
  /**
   * Pairs of id and label for the dialog in onClick_MarkLost. Stays empty until the request in
   * ionViewWillEnter succeeds.
   */
  private lostReasonList: Many2onePair[] = [];

  readonly title = 'SALES_DASHBOARD_OPPORTUNITY';
  readonly VIEW_MODEL = 'crm.lead';
  protected readonly VIEW_FIELDS = OdooFieldLists.OPPORTUNITY_VIEW_FIELDS;
  /**
   * The buttons depend on `active` and `probability`, and the stage dialog preselects `stage_id`.
   */
  protected override readonly decisiveFields = ['stage_id', 'active', 'probability'];
  override readonly editRoute = '/app/sales/opportunity-edit';

  /**
   * Ionic calls this each time the page is entered, so the reasons are requested again on every
   * visit. The request is not awaited and does not hold up the inherited work.
   */
  override ionViewWillEnter(): void {
    // Without the list of reasons, an opportunity can still be marked as lost.
    this.crm.getCRMViewLostReason().then(
      (reasons) => (this.lostReasonList = reasons),
      () => {},
    );
    super.ionViewWillEnter();
  }

  /**
   * Waits for the related names but not for the stages. If the stages fail to load, the signal
   * keeps its empty list and the button for changing the stage stays disabled.
   */
  protected override async getIds(record: OpportunityRecord): Promise<OpportunityRecord> {
    const whole = await this.crm.getCRMIds(record);
    // Each call creates its own signal. A late answer for an earlier record therefore cannot fill
    // the stages of the one now shown.
    const statesList = signal<readonly Stage[]>([]);
    this.get_states(record).then(
      (stages) => statesList.set(stages),
      () => {},
    );
    return { ...whole, statesList };
  }

  /**
   * Each '|' joins the two operands after it, so the domain reads: the current stage, or a stage
   * of the same team, or one without a team. For stage 4 and team 2 this finds stage 4 even if it
   * belongs to team 3, so the dialog can preselect it. Without a team, the team condition compares
   * with false and equals the last one.
   */
  private async get_states({ stage_id, team_id }: OpportunityRecord): Promise<Stage[]> {
    const { uid, lang } = this.odoo.getContext();
    const answer = await this.odoo.sendRequest('/web/dataset/search_read', {
      context: { uid, lang },
      domain: [
        '|',
        ['id', '=', stage_id && stage_id[0]],
        '|',
        ['team_id', '=', team_id && team_id[0]],
        ['team_id', '=', false],
      ],
      fields: ['id', 'display_name'],
      limit: false,
      model: 'crm.stage',
      offset: 0,
      sort: '',
    });
    return toSearchResult<Stage>(answer).records;
  }

  /**
   * Which of won and lost appear depends on the state. An active opportunity at 20% gets both, an
   * active one at 100% just "lost", and an archived one at 0% neither.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const record = this.data();
    if (!record) return [];
    const { active, probability } = record;
    // The signal is missing until getIds has finished. That counts as "no stages yet", the same as
    // an empty list.
    const stages = record.statesList?.() ?? [];
    const buttons: ViewToolbarButton[] = [
      { label: 'CRM_NEW_QUOTATION', ask: true, handler: () => this.onClick_NewQuotation(record) },
    ];
    if (active && probability !== 100) {
      buttons.push({ label: 'CRM_MARK_WON', ask: true, handler: () => this.onClick_MarkWon(record) });
    }
    // An archived opportunity that still has 100% can be marked as lost too.
    if (active || probability >= 100) {
      buttons.push({ label: 'CRM_MARK_LOST', ask: true, handler: () => this.onClick_MarkLost(record) });
    }
    // Added in every state, a lost one included, because choosing a stage is also the way to
    // reopen an opportunity.
    buttons.push({
      label: 'CRM_CHANGE_STAGE',
      ask: false,
      // Not left out while the stages load: the other buttons would move when it appears.
      disabled: !stages.length,
      // Uses the list read above, so the dialog offers the same stages that enabled the button.
      handler: () => this.onClick_ChangeState(record, stages),
    });
    return buttons;
  }

  /**
   * The style of the badge follows the id of the stage: [3, 'Proposal'] gives the text "Proposal"
   * and the style "state_3". An active opportunity without a stage has no badge.
   */
  protected override head({ name, active, stage_id, planned_revenue, probability }: OpportunityRecord): RecordHead {
    const stage = stage_id ? { text: stage_id[1], style: `state_${stage_id[0]}` } : undefined;
    const lost = { text: this.translate.instant('CRM_LOST'), style: 'ion-color ion-color-danger' };
    const at = this.translate.instant('COMUN_AT');
    return {
      title: name,
      badge: active ? stage : lost,
      fact: { icon: 'trending-up-outline', text: `${showMoney(planned_revenue)} ${at} ${probability}%` },
    };
  }

  /**
   * The total of the quotations counts just the unconfirmed ones, so it can be 0 although
   * confirmed ones exist. An amount above 0 shows that they do, and opensEmpty then keeps the list
   * reachable.
   */
  protected override actions(record: OpportunityRecord): RecordAction[] {
    const { id, meeting_count, sale_number, sale_amount_total } = record;
    return [
      {
        icon: 'calendar-outline',
        label: 'CRM_COMUN_MEETINGS',
        total: meeting_count,
        opensEmpty: true,
        open: () => this.openList<RecordState<number>>('/app/sales/meetings', { data: id }),
      },
      {
        icon: 'podium-outline',
        label: 'CRM_QUOTES',
        total: sale_number,
        opensEmpty: sale_amount_total > 0,
        open: () => this.openList<OpportunityState>('/app/sales/quotations', { opportunity: id }),
      },
    ];
  }

  protected rows(record: OpportunityRecord): RecordRow[] {
    return [
      this.clientRow(record.partner_id),
      this.mailRow(record.email_from),
      this.phoneRow('CRM_COMUN_PHONE', record.phone),
      { label: 'CRM_COMUN_NEXTA', value: this.getNextActivity(record) },
      { label: 'CRM_COMUN_EXPCLOSING', value: record.date_deadline },
      ...this.salesRows(record),
    ];
  }

  /**
   * The name, the translated word and the day form the first line, the text the second. Without a
   * text, the second line is "--".
   */
  private getNextActivity({ next_activity_id, date_action, title_action }: OpportunityRecord): string | false {
    if (!next_activity_id) return false;
    const day = showDate(date_action, 'DD-MM-YYYY', true);
    return `${next_activity_id[1]} ${this.translate.instant('COMUN_ON')} ${day}\n${title_action || '--'}`;
  }

  /**
   * Missing relations are passed as undefined, not as the server's false.
   */
  private async onClick_NewQuotation({ id, partner_id, team_id, supervisory }: OpportunityRecord): Promise<void> {
    const defaults = await this.nav.prepare(() =>
      this.crm.getCRMOPPORTUNITY_default_get(
        id,
        partner_id ? partner_id[0] : undefined,
        team_id ? team_id[0] : undefined,
        supervisory ? supervisory[0] : undefined,
      ),
    );
    // Without prepared values the page stays where it is.
    if (!defaults) return;
    // The defaults come first, so the partner of the opportunity replaces theirs. It is handed
    // over as the whole pair, id and name.
    const state: QuotationAutoState = { dataauto: { ...defaults, partner_id } };
    await this.navController.navigateForward('/app/sales/quotation-edit/0', { state });
  }

  /**
   * The outer array holds the arguments of the call, the inner one the ids of the records.
   */
  private onClick_MarkWon(record: OpportunityRecord): Promise<void> {
    return this.change(record, () => this.odoo.callCreate('crm.lead', 'action_set_won', [[record.id]]));
  }

  private async onClick_MarkLost(record: OpportunityRecord): Promise<void> {
    const reasons = this.lostReasonList.map(([value, label]) => ({ label, value }));
    const answer = await this.dialogs.choose('CRM_REASON_FOR_LOST', reasons);
    // Without an answer nothing is sent. An answer without a value goes on, and the opportunity is
    // then marked as lost without a reason.
    if (answer) await this.change(record, () => this.do_MarkLost(record.id, answer.value));
  }

  /**
   * Takes two requests: the first creates a wizard record with the reason, the second presses the
   * button on it. Both get the same context, which names the opportunity in default_lead_id. If
   * the creation fails, the button is not pressed.
   */
  private async do_MarkLost(id: number, lost_reason_id?: number): Promise<void> {
    const { lang, uid } = this.odoo.getContext();
    const context = {
      lang,
      tz: false,
      uid,
      for_quoted_leads: 0,
      default_lead_id: id,
      ...openedFrom('crm.lead', id),
      search_disable_custom_filters: true,
    };
    const wizard = await this.odoo.callCreate<number>('crm.lead.lost', 'create', [{ lost_reason_id }], { context });
    await runButton(this.odoo, 'crm.lead.lost', 'action_lost_reason_apply', wizard, context, uid);
  }

  private async onClick_ChangeState(record: OpportunityRecord, stages: readonly Stage[]): Promise<void> {
    const options = stages.map(({ id, display_name }) => ({ label: display_name, value: id }));
    const answer = await this.dialogs.choose(
      'CRM_CHANGE_STAGE',
      options,
      record.stage_id ? record.stage_id[0] : undefined,
    );
    const stage_id = answer?.value;
    // No answer means no change. If the answer is the present stage, the write still goes out, as
    // it can reopen a lost opportunity in its old stage.
    if (!stage_id) return;
    // A lost opportunity is archived. With a new stage, it is open again.
    await this.change(record, () => this.odoo.call('crm.lead', 'write', [[record.id], { stage_id, active: true }]));
  }
}
