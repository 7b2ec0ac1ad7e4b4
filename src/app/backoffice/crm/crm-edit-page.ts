import { Directive, inject } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { fields } from '../../core/server/field-list';
import { Many2onePair } from '../../core/server/records';
import { UserService } from '../../core/session/user-service';
import { BackOfficeEditPage } from '../../form/back-office-edit-page';
import { FormField } from '../../form/form-field';
import { fillWith, toIds, Values } from '../../form/form-values';
import { PartnerList } from '../../form/partner-list';
import { WholeList } from '../../form/whole-list';
import { CrmDataService } from '../common/crm-data-service';

/** Fields that the server may fill in when the client changes. */
const onchangeFields = fields(`
  function partner_vat fax title partner_name phone mobile contact_name email_from partner_id next_activity_id
`);

/** Fields that the form takes over from the client. */
const contactFields = ['email_from', 'phone'];

const salespeople = {
  exclude_rule: true,
  default_groups_ref: ['base.group_user', 'base.group_partner_manager', 'sales_team.group_sale_salesman_all_leads'],
};

/** Base of the forms of leads and opportunities, which share the model "crm.lead". */
@Directive()
export abstract class CrmEditPage extends BackOfficeEditPage {
  protected readonly crm = inject(CrmDataService);
  private readonly users = inject(UserService);
  private readonly onchanges = new LatestLoad();
  /** Whether the user has chosen another client whose data is not requested yet. */
  private isNewClient = false;
  /** The fields that the user has edited, except the client. */
  private readonly typed = new Set<string>();

  protected readonly DATA_MODEL = 'crm.lead';

  private readonly partnerIdsList = new PartnerList([['customer', '=', true]]);
  private readonly tagsIds = new WholeList(() =>
    this.odoo.callList<Many2onePair>('crm.lead.tag', 'name_search', [], { limit: 0 }),
  );
  private readonly teamIdsList = new WholeList(() => this.search('crm.team', [['use_leads', '=', true]]));
  private readonly salespersonIdsList = new WholeList(() => this.getSalespeople());
  private readonly ratingIdsList = new WholeList(
    async () => ['0', '1', '2', '3'].map((code) => [code, this.translate.instant(`CRM_COMUN_RATING_${code}`)]),
    ([code]) => code === '0',
  );

  protected readonly partner: FormField = {
    name: 'partner_id',
    label: 'CRM_COMUN_CLIENT',
    list: this.partnerIdsList,
    textField: 'display_name',
    confirm: true,
    done: () => this.onChangePartner(),
  };
  protected readonly salesperson: FormField = {
    name: 'user_id',
    label: 'CRM_COMUN_SALEPERSON',
    list: this.salespersonIdsList,
    confirm: true,
  };
  protected readonly team: FormField = {
    name: 'team_id',
    label: 'CRM_SALETEAM',
    list: this.teamIdsList,
    disabled: true,
  };
  protected readonly tags: FormField = {
    name: 'tag_ids',
    label: 'CRM_COMUN_TAGS',
    list: this.tagsIds,
    multiple: true,
    confirm: true,
  };
  protected readonly rating: FormField = {
    name: 'priority',
    label: 'CRM_COMUN_RATING',
    list: this.ratingIdsList,
    searchable: false,
  };

  override init(): void {
    this.onchanges.drop();
    this.isNewClient = false;
    this.typed.clear();
    super.init();
  }

  override set(name: string, value: unknown): void {
    if (name === this.partner.name) {
      this.isNewClient = true;
      // Remove the previous client's data now: the new client may have none, or the request for it may fail.
      if (this.data()?.[name]) contactFields.forEach((field) => this.fillIn(field, ''));
    } else {
      this.typed.add(name);
    }
    super.set(name, value);
  }

  /** Sets a field unless it contains the user's own input. */
  private fillIn(name: string, value: unknown): void {
    if (!this.typed.has(name) || !this.data()?.[name]) super.set(name, value);
  }

  private async getSalespeople(): Promise<Many2onePair[]> {
    await this.users.getUser();
    const team = toIds(this.data()?.['team_id']);
    const ofTeam = team ? [['sale_team_id', '=', team]] : [];
    return this.search('res.users', [['share', '=', false], ...ofTeam], salespeople);
  }

  /** Fills in the e-mail and phone of a new client. */
  private async onChangePartner(): Promise<void> {
    if (!this.isNewClient) return;
    this.isNewClient = false;
    void this.loading.show();
    const answer = await this.onchanges.run(() => this.askForPartner(this.data()!)).catch(() => undefined);
    void this.loading.hide();
    if (answer === overtaken) return;
    for (const name of contactFields) {
      const value = answer?.value?.[name];
      if (value) this.fillIn(name, value);
    }
  }

  private askForPartner({ id }: Values): Promise<{ value?: Values }> {
    const partner_id = toIds(this.valueOf(this.partner)) || false;
    const values = { ...fillWith(false, onchangeFields), id: id || false, partner_id };
    return this.odoo.sendRequest('/web/dataset/call_kw', {
      model: this.DATA_MODEL,
      method: 'onchange',
      args: [id ? [id] : [], values, 'partner_id', fillWith('1', onchangeFields), {}],
      kwargs: {},
    });
  }
}
