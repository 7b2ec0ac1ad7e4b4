/*
 * Describes the form of an opportunity and adds to the save steps of CrmEditPage. A client in the
 * opening state is put into the default values. Before a save, finish waits for those defaults,
 * runs the inherited checks and, if the activity has changed, asks the server for its day and
 * text. These wait in activityValues until complete merges them into the values to send.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { environment } from '../../../environments/environment';
import { ClientFilterState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { unlessRefused } from '../../core/server/server-error';
import { EditForm } from '../../form/edit-form';
import { FormField, FormSection } from '../../form/form-field';
import { toIds, Values } from '../../form/form-values';
import { WholeList } from '../../form/whole-list';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { CrmEditPage } from './crm-edit-page';

/**
 * What readActivity asks for. The day and the text have to match the two keys that it presets to
 * false.
 */
const activityFields = ['next_activity_id', 'date_action', 'title_action'];

/** The form of an opportunity. For a new opportunity, it shows only a few fields. */
@Component({
  selector: 'app-opportunity-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class OpportunityEditPage extends CrmEditPage {
  private readonly state = injectOpeningState<ClientFilterState>();

  /**
   * Read once, while the object is being built. The base class must therefore have set `id` before
   * the fields of this class are initialised; the same holds for `sections`.
   */
  readonly title = this.id ? 'SALES_DASHBOARD_OPPORTUNITY_EDIT' : 'SALES_DASHBOARD_OPPORTUNITY_CREATE';
  protected readonly DATA_FIELDS = OdooFieldLists.OPPORTUNITY_EDIT_FIELDS;

  /**
   * The '|' stands before its two conditions: activities without a team, or those of the
   * configured activity team.
   */
  private readonly activityIdsList = new WholeList(() =>
    this.search('crm.activity', ['|', ['team_id', '=', false], ['team_id', '=', environment.activityTeam]]),
  );

  /**
   * A field of its own because finish and readActivity need it besides the form.
   */
  private readonly activity: FormField = {
    name: 'next_activity_id',
    label: 'CRM_COMUN_NEXTA',
    list: this.activityIdsList,
    confirm: true,
  };
  /** Day and text of a newly chosen activity. The server proposes them, but keeps the old ones unless they are sent. */
  private activityValues: Values = {};

  private readonly name: FormField = { name: 'name', label: 'CRM_COMUN_NAME', required: true };
  private readonly revenue: FormField = {
    name: 'planned_revenue',
    label: 'CRM_COMUN_REVENUE',
    type: 'number',
    money: true,
    min: 0,
  };

  /**
   * Has to stay below activity, name and revenue: fields are initialised from top to bottom, and
   * these would still be undefined. The tags are copied, so that making them required here leaves
   * the inherited definition alone.
   */
  readonly sections: readonly FormSection[] = [
    {
      fields: this.id
        ? [
            this.name,
            this.revenue,
            { name: 'probability', label: 'CRM_COMUN_PROBABILITY', unit: '%', type: 'number', min: 0, max: 100 },
            this.partner,
            { name: 'email_from', label: 'CRM_COMUN_EMAIL', type: 'email' },
            { name: 'phone', label: 'CRM_COMUN_PHONE', type: 'tel' },
            this.activity,
            { name: 'date_deadline', label: 'CRM_COMUN_EXPCLOSING', type: 'date', required: true },
            this.salesperson,
            this.team,
            this.rating,
            { ...this.tags, required: true },
            { name: 'description', label: 'CRM_COMUN_INTERNAL_NOTES', type: 'area' },
          ]
        : [this.name, this.revenue, this.partner, this.rating],
    },
  ];

  protected async getDefault(): Promise<Values> {
    const defaults = await this.crm.getDefaultEditOpportunity();
    const client = this.state?.client;
    if (!client) return defaults;
    // As for a client that the user chooses, the save takes over e-mail and phone.
    this.isNewClient = true;
    // The client comes last and so replaces a partner that the defaults may contain.
    return { ...defaults, partner_id: client };
  }

  /**
   * Each step can stop the save by returning false. The activity is looked at last, after the
   * inherited steps have succeeded.
   */
  protected override async finish(): Promise<boolean> {
    // The client of the list comes with the default values.
    if (this.state?.client && !(await this.whileSaving(() => this.waitForDefaults()))) return false;
    if (!(await super.finish())) return false;
    const { name } = this.activity;
    const isStored = toIds(this.data()![name]) === toIds(this.data_old[name]);
    // An unchanged activity gives an empty object. This also drops a proposal left from an earlier
    // attempt, if the user has since gone back to the stored activity.
    const values = isStored ? {} : await this.whileSaving(() => this.readActivity());
    this.activityValues = values ?? {};
    // An empty object is truthy, so "nothing to send" lets the save go on. It stops when
    // whileSaving returns no values.
    return !!values;
  }

  private async readActivity(): Promise<Values> {
    const proposed = await unlessRefused(this.ask(this.activity, activityFields));
    // A refused request gives no extra values. Otherwise a field that the answer lacks is sent as
    // false: a proposal with just title_action 'Call' also sends date_action false, which clears
    // the old day.
    return proposed ? { date_action: false, title_action: false, ...proposed } : {};
  }

  /**
   * The activity values are spread last, so they win over the same fields in the form's values.
   */
  protected override complete(values: Values): Values {
    return { ...values, ...this.activityValues };
  }

  /** The server sorts an empty amount as the highest. */
  protected override create(values: Values): Promise<unknown> {
    // The 0 comes first and gives way to an amount in the values: { name: 'Trip' } is sent with
    // planned_revenue 0, while a planned_revenue of 500 stays 500.
    return super.create({ planned_revenue: 0, ...values });
  }
}
