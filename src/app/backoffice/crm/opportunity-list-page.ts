/*
 * Configures the list of opportunities: which records it covers, how each one looks as a card, and
 * what the toolbar offers for sorting, filtering and grouping. The base domain limits the records
 * by type, by the user's agencies and, if the list was opened for a client, by that client. The
 * same opening state is handed on when a new opportunity is added. Sums and cards share the label
 * of the probability.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DateUtils } from '../../core/language/date-utils';
import { showDate } from '../../core/language/show-date';
import { showMoney } from '../../core/language/show-money';
import { ClientFilterState } from '../../core/navigation/navigation-states';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list/list-options';
import { ListSum } from '../common/list/list-sums';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';

/**
 * One record as the server sends it. Empty relations and dates arrive as false, which is why card
 * tests them before using them.
 */
interface OpportunityRow {
  id: number;
  name: string;
  partner_id: Many2onePair | false;
  supervisory: Many2onePair | false;
  date_deadline: string | false;
  /**
   * In percent.
   */
  probability: number;
  planned_revenue: number;
}

/**
 * Marked as a mean because added percentages say nothing: 20 and 60 would make 80.
 */
const probability: ListSum = { field: 'probability', label: 'CRM_COMUN_PROBABILITY', isMean: true };
const revenue: ListSum = { field: 'planned_revenue', label: 'CRM_COMUN_REVENUE', isMoney: true };

/** The opportunities of the user's agencies, or those of one client. */
@Component({
  selector: 'app-opportunity-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class OpportunityListPage extends BackOfficeListPage<OpportunityRow, ClientFilterState> {
  readonly title = 'SALES_DASHBOARD_OPPORTUNITYS';
  /**
   * In Odoo this model holds leads as well as opportunities. The condition on `type` in domain
   * keeps the leads out.
   */
  protected readonly model = 'crm.lead';
  protected readonly fields = OdooFieldLists.OPPORTUNITY_LIST_FIELDS;
  protected override readonly searchFields = ['name', 'partner_id'];
  override readonly sums = [probability, revenue];
  protected readonly viewRoute = '/app/sales/opportunity-view';
  override readonly editRoute = '/app/sales/opportunity-edit';
  override readonly addRoute = '/app/sales/opportunity-add';

  /**
   * Conditions without an operator between them must all hold. The uid is compared with the users
   * of the record's agency, not with its salesperson; for that there is a separate filter.
   */
  protected domain(uid: number): Domain {
    const domain: Domain = [
      ['type', '=', 'opportunity'],
      ['agency_id.agency_user_ids', 'in', uid],
    ];
    // With child_of, Odoo matches the client itself and the contacts below it, so an opportunity
    // of a company's employee is found under the company too.
    if (this.state?.client) domain.push(['partner_id', 'child_of', this.state.client]);
    return domain;
  }

  override onClick_Add(): void {
    // A new opportunity of the list's client would otherwise be missing in the list.
    void this.navController.navigateForward(this.addRoute, { state: this.state });
  }

  /**
   * Empty values are passed on as they are instead of being formatted: a date of false stays
   * false, and a revenue of 0 stays 0 without going through showMoney. For a relation such as [7,
   * 'Anna'], the card takes the name at index 1.
   */
  card(record: OpportunityRow): RecordCardData {
    return {
      title: record.name,
      subtitle: record.partner_id && record.partner_id[1],
      amount: record.planned_revenue && showMoney(record.planned_revenue),
      facts: [
        {
          icon: 'person-circle-outline',
          label: 'CRM_COMUN_SUPERVISORY',
          value: record.supervisory && record.supervisory[1],
        },
        {
          icon: 'calendar-outline',
          value: record.date_deadline && showDate(record.date_deadline, 'DD/MM/YY HH:mm:ss', true),
        },
        { icon: 'trending-up-outline', label: probability.label, value: record.probability },
      ],
    };
  }

  /**
   * Each orderby is an order clause for the server, made of a field name and a direction. The two
   * numeric fields are written out with their own labels, as "A to Z" would not suit them.
   */
  protected override orders(): ListOrderOption[] {
    return [
      ...byDate('create_date'),
      ...this.fromAToZ('CRM_COMUN_NAME', 'name'),
      ...this.fromAToZ('CRM_COMUN_CLIENT', 'partner_id'),
      { name: 'CRM_COMUN_MORE_PROBABILITY', orderby: 'probability DESC' },
      { name: 'CRM_COMUN_LESS_PROBABILITY', orderby: 'probability ASC' },
      { name: 'CRM_COMUN_MORE_REVENUE', orderby: 'planned_revenue DESC' },
      { name: 'CRM_COMUN_LESS_REVENUE', orderby: 'planned_revenue ASC' },
    ];
  }

  /**
   * The recent creation dates open the list and the further ones close it, with the filters on
   * state and activity in between. Overdue opportunities need both a deadline before today and an
   * empty closing date, so a closed one does not count. The filters on `active` name the field on
   * purpose: Odoo leaves archived records out of a search whose domain does not mention it.
   */
  protected override filters(uid: number): ListFilterOption[] {
    // Taken anew on each call and shared by the filters for today's activities, overdue activities
    // and overdue opportunities, so that they agree on the day.
    const today = DateUtils.getThisDayNoHour();
    return [
      ...dateFilters('create_date', ...recentDays),
      { name: 'CRM_WON', domain: [['stage_id.probability', '=', 100]] },
      { name: 'CRM_MYOPPORTUNITYS', domain: [['user_id', '=', uid]] },
      { name: 'CRM_UNASSIGNED', domain: [['user_id', '=', false]] },
      { name: 'CRM_ACTIVITIES_TODAY', domain: [['date_action', '=', today]] },
      { name: 'CRM_ACTIVITIES_WEEK', domain: DateUtils.getDomain_ThisWeek('date_action') },
      { name: 'CRM_OVERDUEACTIVITIES', domain: [['date_action', '<', today]] },
      {
        name: 'CRM_OVERDUEOPORTUNITIES',
        domain: [
          ['date_deadline', '<', today],
          ['date_closed', '=', false],
        ],
      },
      { name: 'CRM_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'CRM_LOST', domain: [['active', '=', false]] },
      ...dateFilters('create_date', ...furtherDays),
    ];
  }

  /**
   * The second argument is the field that the server groups by. The suffix ":month" puts all
   * opportunities created in the same month into one group, instead of leaving the interval to the
   * server.
   */
  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMUN_SALEPERSON', 'user_id'),
      groupBy('CRM_SALETEAM', 'team_id'),
      groupBy('COMUN_COUNTRY', 'country_id'),
      groupBy('COMUN_STAGE', 'stage_id'),
      groupBy('CRM_COMUN_CAMPAIGN', 'campaign_id'),
      groupBy('CRM_COMUN_MEDIA', 'medium_id'),
      groupBy('CRM_COMUN_ORIGEN', 'source_id'),
      groupBy('CRM_COMUN_CLIENT', 'partner_id'),
      groupBy('CRM_CREATION_MONTH', 'create_date:month'),
      groupBy('CRM_EXPECTING_CLOSING_DATE', 'date_deadline'),
      groupBy('CRM_REASON_FOR_LOST', 'lost_reason'),
    ];
  }
}
