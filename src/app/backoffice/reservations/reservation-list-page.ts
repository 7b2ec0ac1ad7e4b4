/*
 * Lists reservations with search, filters, sort orders and groupings, and can show them on a
 * calendar too. The base class runs the list, while this class supplies its domain, its options
 * and the contents of each card. The list and the calendar influence each other: `domain` includes
 * the calendar's conditions, and an effect passes the list's shown domain back to the calendar.
 * The handlers therefore change the calendar first and call `onChangeList` afterwards.
 */
import { ChangeDetectionStrategy, Component, effect, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { showDate } from '../../core/language/show-date';
import { DomainState, MyReservationsState } from '../../core/navigation/navigation-states';
import { Domain, Many2onePair } from '../../core/server/records';
import { ListFilterOption, ListGroupOption, ListOrderOption } from '../../shared/toolbars/list-toolbar-component';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { byDate, dateFilters, furtherDays, groupBy, recentDays } from '../common/list/list-options';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { stateBadge } from '../common/view/state-badge';
import { SalesReservationStatusPipe } from '../common/view/status-pipes';
import { CalendarPickerInline } from './calendar-picker-inline';
import { DatedReservation, ReservationCalendar } from './reservation-calendar';
import { ServiceTypePipe } from './reservation-pipes';

/**
 * The fields that `card` reads, where `false` stands for an empty field. The date comes from
 * `DatedReservation`, which the calendar uses as well.
 */
interface ReservationRow extends DatedReservation {
  number: string | false;
  event_id: Many2onePair | false;
  product_id: Many2onePair | false;
  customer_id: Many2onePair | false;
  state: string | false;
}

/** Reservations of the user's agencies, of one customer or of one document. */
@Component({
  selector: 'app-reservation-list',
  imports: [BackOfficeList, CalendarPickerInline, IonButton, IonButtons, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './reservation-list-page.html',
})
export class ReservationListPage extends BackOfficeListPage<
  ReservationRow,
  Partial<DomainState & MyReservationsState>
> {
  /**
   * Has to stay above `groupLabels`, which reads it: class fields are set in the order of their
   * declaration.
   */
  private readonly status = new SalesReservationStatusPipe();

  protected readonly model = 'travel.tour.reservation';
  protected readonly fields = OdooFieldLists.RESERVATION_LIST_FIELDS;
  // Not `product_id` itself: for a word that is exactly a product's code, Odoo would find only this product.
  protected override readonly searchFields = [
    ...['number', 'product_id.name', 'product_id.default_code'],
    // In a customer's own list, the customer's name would match all reservations.
    ...(this.state?.myReservations ? [] : ['customer_id']),
  ];
  protected override readonly groupLabels = { state: this.status, service_type: new ServiceTypePipe() };
  protected readonly viewRoute = '/app/sales/reservation-view';
  /**
   * The view page looks for `myReservations` in its opening state and, if it is there, doesn't
   * check whether the user is a manager. `state` belongs to the base class, so it is already
   * available to this initialiser.
   */
  protected override readonly viewState: Partial<MyReservationsState> = { myReservations: this.state?.myReservations };

  /**
   * The callback reads just the id and the date of each reservation, in the order chosen for the
   * list. The `!` relies on an order being set before the calendar asks for its days. `domain`
   * needs this field, which is set only after the base constructor has returned, so the base class
   * can't call `domain` while it is being constructed.
   */
  protected readonly calendar = new ReservationCalendar(this.currentDomain, async (domain) => {
    const fields = ['id', 'req_date'];
    const { orderby } = this.orderbyValue()!;
    return (await this.odoo.searchRead4List<DatedReservation>(this.model, domain, fields, {}, orderby, 0, 0)).records;
  });

  constructor() {
    super();
    // Runs again when the shown domain changes, and does nothing while there is no domain.
    // `untracked` keeps this check of `showCalendar` from becoming a dependency, so opening the
    // calendar doesn't by itself start an update here. The update isn't awaited, because an effect
    // can't wait for a promise.
    effect(() => {
      const domain = this.shownDomain();
      if (domain && untracked(this.calendar.showCalendar)) void this.calendar.updateCalendar(domain);
    });
  }

  get title(): string {
    return this.state?.myReservations ? 'CRM_MY_RESERVATIONS' : 'CRM_RESERVATIONS';
  }

  /**
   * Odoo joins conditions that stand side by side with "and", so each part narrows the list
   * further. With `myReservations` 42 the middle condition is ['customer_id', '=', 42] and `uid`
   * goes unused. Otherwise the agency of the reservation must have the user among its users.
   * Without an opening state, the domain consists of this condition and those of the calendar.
   */
  protected domain(uid: number): Domain {
    const { domain = [], myReservations } = this.state ?? {};
    return [
      ...domain,
      myReservations ? ['customer_id', '=', myReservations] : ['agency_id.agency_user_ids', 'in', uid],
      ...this.calendar.getDomain(),
    ];
  }

  /**
   * The calendar switches before the list changes, since `domain` takes its conditions from the
   * calendar's current state.
   */
  protected calendarOrList(): void {
    this.calendar.calendarOrList();
    this.onChangeList();
  }

  /**
   * Without a day, the filter becomes undefined, so no single day is selected any more.
   */
  protected onChangeCalendar(day?: string): void {
    this.calendar.filterbyCalendarDay.set(day);
    this.onChangeList();
  }

  protected onChangeCalendarMonth(firstDay: string): void {
    this.calendar.showMonth(firstDay);
    this.onChangeList();
  }

  /**
   * Each `&&` passes `false` on for an empty field and otherwise takes the name out of the pair:
   * [5, 'City tour'] gives the subtitle 'City tour'. The title has to be text, hence the fallback
   * for a missing number.
   */
  card({ number, product_id, state, event_id, customer_id, req_date }: ReservationRow): RecordCardData {
    return {
      title: number || '',
      subtitle: product_id && product_id[1],
      badge: stateBadge(state, this.status),
      facts: [
        { icon: 'ticket-outline', label: 'CRM_RESERVATION_EVENT', value: event_id && event_id[1] },
        { icon: 'person-outline', label: 'SALES_DASHBOARD_CUSTOMER', value: customer_id && customer_id[1] },
        {
          icon: 'calendar-outline',
          value: req_date && showDate(req_date, 'DD/MM/YY HH:mm:ss', true),
        },
      ],
    };
  }

  protected override orders(): ListOrderOption[] {
    return [
      ...byDate('req_date'),
      ...this.fromAToZ('CRM_RESERVATION_CODE', 'number'),
      ...this.fromAToZ('SALES_DASHBOARD_CUSTOMER', 'customer_id'),
    ];
  }

  /**
   * Each row holds a label, a field, an operator and a value, which `filtersBy` turns into a
   * domain: the first one becomes [['state', '=', 'draft']]. Comparing with `false` asks whether a
   * field is empty, so 'parent_id' '=' `false` finds reservations without a parent. For a boolean
   * field it would ask for "no". Dotted names follow a relation, as 'product_id.event_ok' tests
   * the product. `filtersBy` is declared below the class, which works because this method runs
   * after the module has loaded.
   */
  protected override filters(): ListFilterOption[] {
    return [
      ...filtersBy([
        ['CRM_RESERVATION_NOT_SUBSCRIBED', 'state', '=', 'draft'],
        ['CRM_RESERVATION_STATUS_PRERESERVED', 'state', '=', 'pre-reserved'],
        ['CRM_RESERVATION_STATUS_COORDINATED', 'state', '=', 'coordinated'],
        ['CRM_RESERVATION_STATUS_CONFIRMED', 'state', '=', 'confirmed'],
        ['CRM_RESERVATION_STATUS_CANCEL', 'state', '=', 'cancel'],
        ['CRM_RESERVATION_PAID_CUSTOMER', 'paid_customer', '=', true],
        ['CRM_RESERVATION_PAID_SUPPLIER', 'paid_supplier', '=', true],
        ['CRM_RESERVATION_PARENTS', 'parent_id', '=', false],
        ['PELARIN_HOME_LODGING_LABEL', 'service_type', '=', 'lodging'],
        ['PELARIN_MENU17', 'service_type', '=', 'transport'],
        ['PELARIN_HOME_ASSIST_LABEL', 'service_type', '=', 'assistance'],
        ['PELARIN_HOME_ACTIVITY_LABEL', 'service_type', '=', 'activity'],
        ['PELARIN_HOME_EXCURSION_LABEL', 'service_type', '=', 'tour'],
        ['PELARIN_HOME_PACK2_LABEL', 'service_type', '=', 'package'],
        ['CRM_EVENT_REGISTRATION', 'product_id.event_ok', '=', true],
        ['CRM_EVENT_PRODUCTS', 'sale_line_ids.event_id', '!=', false],
      ]),
      ...dateFilters('create_date', ...recentDays, ...furtherDays),
      ...filtersBy([
        ['CRM_CONFIRMATION_NUMBER_WITH', 'confirmation_number', '!=', false],
        ['CRM_CONFIRMATION_NUMBER_NO', 'confirmation_number', '=', false],
        ['CRM_RESERVATION_NUMBER_WITH', 'reservation_number', '!=', false],
        ['CRM_RESERVATION_NUMBER_NO', 'reservation_number', '=', false],
      ]),
    ];
  }

  /**
   * The fields `state` and `service_type` hold codes such as 'pre-reserved', and `groupLabels` has
   * a pipe for each of them. Another field that holds codes would need a pipe there too.
   */
  protected override groups(): ListGroupOption[] {
    return [
      groupBy('CRM_COMUN_PRODUCT', 'product_tmpl_id'),
      groupBy('CRM_SERVICE_TYPE', 'service_type'),
      groupBy('SALES_DASHBOARD_CUSTOMER', 'customer_id'),
      groupBy('CRM_COMUN_SALEPERSON', 'commercial_id'),
      groupBy('CRM_SALETEAM', 'team_id'),
      groupBy('CRM_SALE_STATUS_SALE_ORDER', 'sale_order_name'),
      groupBy('CRM_BORROWER', 'service_provider_id'),
      groupBy('COMUN_DATE', 'req_date'),
      groupBy('CRM_ACCOUNTING_RPT_END_DATE', 'end_date'),
      groupBy('COMUN_STATUS', 'state'),
      groupBy('CRM_RESERVATION_EVENT', 'event_id'),
    ];
  }
}

/** Creates filters with one condition each. */
const filtersBy = (rows: [name: string, field: string, operator: string, value: unknown][]): ListFilterOption[] =>
  rows.map(([name, ...leaf]) => ({ name, domain: [leaf] }));
