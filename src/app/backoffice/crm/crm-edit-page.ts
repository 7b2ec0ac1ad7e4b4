import { Directive, inject } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { fields } from '../../core/server/field-list';
import { Many2onePair } from '../../core/server/records';
import { isAnswered } from '../../core/server/server-error';
import { UserService } from '../../core/session/user-service';
import { BackOfficeEditPage } from '../../form/back-office-edit-page';
import { FormField } from '../../form/form-field';
import { toIds, Values } from '../../form/form-values';
import { PartnerList } from '../../form/partner-list';
import { WholeList } from '../../form/whole-list';
import { CrmDataService } from '../common/server/crm-data-service';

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
  /** Whether the user has chosen another client whose data has not arrived yet. */
  protected isNewClient = false;
  /** The form as it was before the user chose a client. */
  private before?: Values;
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
    done: () => this.isNewClient && this.loading.during(() => this.takeContactData()),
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

  override set(name: string, value: unknown): void {
    if (name === this.partner.name) {
      this.isNewClient = true;
      this.before ??= this.data();
    } else this.typed.add(name);
    super.set(name, value);
  }

  /** The members of the sales team, or all internal users if it has none. */
  private async getSalespeople(): Promise<Many2onePair[]> {
    await this.users.getUser();
    const team = toIds(this.data()?.['team_id']);
    const internal = ['share', '=', false];
    const members = team ? await this.search('res.users', [internal, ['sale_team_id', '=', team]], salespeople) : [];
    return members.length ? members : this.search('res.users', [internal], salespeople);
  }

  /** Loads the data of a new client, also before a save, which would store the contact data of the previous one. */
  protected override async finish(): Promise<boolean> {
    return !this.isNewClient || !!(await this.whileSaving(() => this.takeContactData()));
  }

  /**
   * Replaces the previous client's e-mail and phone, but not what the user has typed. The stored client brings back the
   * record's own e-mail and phone, which may differ from the client's.
   */
  private async takeContactData(): Promise<true> {
    const before = this.before ?? this.data()!;
    const [client, first] = [this.data()!, before].map(({ partner_id }) => toIds(partner_id));
    const isStored = !!this.id && client === first;
    const answer = await this.onchanges
      .run(async () => (isStored ? before : this.ask(this.partner, onchangeFields)))
      // After a refusal, the form goes on without the data. After anything else, the save requests them again.
      .catch((error) => (isAnswered(error) ? undefined : Promise.reject(error)));
    if (answer === overtaken) return true;
    this.isNewClient = false;
    for (const name of contactFields) {
      const current = this.data()?.[name];
      // If the record had no client, its contact data stays unless the new client has some.
      const value = answer?.[name] || (first ? '' : before[name]);
      const isTyped = current && this.typed.has(name);
      if (isTyped || value === current) continue;
      super.set(name, value);
      this.typed.delete(name);
    }
    return true;
  }
}
