/*
 * Shows one reservation with its details, its contents by type of service, and its purchase orders
 * if the user belongs to the agency. The base class loads the record and uses the overridden
 * members for the title, tabs, buttons and rows. The `Agency` signal decides on the links, the
 * orders tab and the toolbar button, and stays `false` until the user is known to be a manager.
 * Coordinating goes from the button through a dialog to a wizard on the server, and `unsent` keeps
 * the input until the wizard has succeeded.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { ServiceType } from '../../catalogue/services/catalogue-records';
import { DialogService } from '../../core/dialogs/dialog-service';
import { showDate } from '../../core/language/show-date';
import { MyReservationsState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { UserService } from '../../core/session/user-service';
import { RecordRow } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { openedFrom, runButton } from '../common/server/run-button';
import { BackOfficeView } from '../common/view/back-office-view';
import { BackOfficeViewPage, RecordHead, ViewTab } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { stateBadge } from '../common/view/state-badge';
import { SalesReservationStatusPipe } from '../common/view/status-pipes';
import { ReservationComposition } from './reservation-composition';
import { ServiceRegimeFeePipe } from './reservation-pipes';
import { ReservationPurchaseOrderList } from './reservation-purchase-order-list';
import { readParts, ReservationRecord } from './reservation-record';

/** The vendor's confirmation number, which may contain letters, and a note. */
type Coordination = Record<'confirmation_number' | 'note', string>;

/**
 * These tabs share one label and differ in `value`, which `ReservationComposition` receives as its
 * `tab`.
 */
const composition = 'PELARIN_RENTHOUSE_COMPOSITION';
const rooms: ViewTab = { value: 'composition_lodging', label: composition };
const generic: ViewTab = { value: 'composition_generic', label: composition };

/** The tab with the contents of a reservation, by type of service. Events have no type: their key is "false". */
const compositions: Record<ServiceType, ViewTab> & Record<string, ViewTab | undefined> = {
  lodging: rooms,
  package: rooms,
  rent_house: { value: 'composition_renthouse', label: composition },
  activity: generic,
  assistance: generic,
  tour: generic,
  complementary: generic,
  transport: { value: 'composition_transport', label: 'PELARIN_MENU17' },
  false: { value: 'composition_events', label: composition },
};

/** One booked service of a sale. */
@Component({
  selector: 'app-reservation-view',
  imports: [BackOfficeView, ReservationComposition, ReservationPurchaseOrderList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-back-office-view [page]="this">
      @if (data(); as reservation) {
        @if (tabs() === 'composition_purchase_orders') {
          <h2>{{ 'SALES_DASHBOARD_ORDERS' | translate }}</h2>
          <crm-purchase-order-list [data]="reservation" />
        } @else {
          <app-reservation-composition [data]="reservation" [tab]="tabs()" />
        }
      }
    </app-back-office-view>
  `,
  styles: `
    h2 {
      margin: 0;
      padding: 20px 16px 8px;
      font-size: 1.0625rem;
      font-weight: 650;
    }
  `,
})
export class ReservationViewPage extends BackOfficeViewPage<ReservationRecord> {
  private readonly users = inject(UserService);
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);
  private readonly yesNo = new TrueFalsePipe();
  private readonly status = new SalesReservationStatusPipe();
  private readonly regimes = new ServiceRegimeFeePipe();

  readonly title = 'CRM_RESERVATION';
  readonly VIEW_MODEL = 'travel.tour.reservation';
  protected readonly VIEW_FIELDS = OdooFieldLists.RESERVATION_VIEW_FIELDS;
  /** What the vendor has agreed to. */
  protected override readonly decisiveFields = [
    ...['state', 'product_id', 'req_date', 'end_date', 'adult_count', 'child_count', 'baby_count'],
    ...['reservation_accommodation_ids', 'rent_room_price_ids', 'booking_ids'],
  ];
  /** With this context, customers can read their own reservations. The server checks whether they may. */
  protected override readonly VIEW_CONTEXT = { perm_action: 'app_partner_chat', asAdmin: true };

  /** Whether the user belongs to the management group, and isn't here as a customer. */
  private readonly Agency = signal(false);
  /** Input that the server hasn't accepted yet, by reservation id. The dialog shows it again. */
  private readonly unsent = new Map<number, Partial<Coordination>>();

  constructor() {
    super();
    // Managers are customers too if they buy from another agency.
    if (injectOpeningState<Partial<MyReservationsState>>()?.myReservations) return;
    // Follows the user's state while the page is open, so signing in or out updates `Agency`.
    // `takeUntilDestroyed` without an argument works only in an injection context such as this
    // constructor, and it ends the subscription with the page.
    this.users
      .getUserState()
      .pipe(takeUntilDestroyed())
      .subscribe((signedIn) => void this.showAgency(signedIn));
  }

  /**
   * A signed-out user is settled without a request. If reading the user fails, the result is
   * undefined as well, so the page falls back to what a customer sees instead of showing an error.
   */
  private async showAgency(signedIn: boolean): Promise<void> {
    const user = signedIn ? await this.users.getUser(true).catch(() => undefined) : undefined;
    this.Agency.set(!!user && this.users.belongsGroup(user, environment.managementGroup));
  }

  /**
   * Waits for nothing: the lists in `ids` are still loading when the copy is returned, which lets
   * the reservation appear before its parts. The record that was passed in stays unchanged.
   */
  protected override async getIds(reservation: ReservationRecord): Promise<ReservationRecord> {
    return { ...reservation, ids: readParts(this.odoo, reservation) };
  }

  /**
   * Without a product the title stays empty, even if the server sends a `display_name`.
   */
  protected override head({ product_id, display_name, state }: ReservationRecord): RecordHead {
    return { title: product_id ? display_name : '', badge: stateBadge(state, this.status) };
  }

  /**
   * `String` turns a missing type into the key 'false', which leads to the tab for events. A type
   * without an entry, such as 'flight', gives undefined, so `?? []` steps in and `flat` removes
   * it: the travellers tab then comes first. Without this step an undefined tab would end up in
   * the array.
   */
  protected override moreTabs({ service_type }: ReservationRecord): ViewTab[] {
    return [
      ...[compositions[String(service_type)] ?? []].flat(),
      { value: 'composition_travelers', label: 'PELARIN_TRAVELERS' },
      // The server refuses purchase orders to customers.
      ...(this.Agency() ? [{ value: 'composition_purchase_orders', label: 'PURCHASES_DASHBOARD_ORDERS_TITLE' }] : []),
    ];
  }

  /**
   * Coordinating is offered only for a pre-reserved reservation and only to the agency. The
   * handler keeps the reservation for which the button was made, so the dialog concerns this one
   * even if `data` changes before the click.
   */
  protected override set_buttons(): ViewToolbarButton[] {
    const reservation = this.data();
    if (reservation?.state !== 'pre-reserved' || !this.Agency()) return [];
    const handler = () => this.onClick_Coordinated(reservation);
    return [{ label: 'CRM_RESERVATION_STATUS_COORDINATED', ask: false, handler }];
  }

  /**
   * Agency users get links to the sale and the customer, while others see the plain names. The row
   * for the meal plan exists only for lodging, and shows '--' if the pipe has no label for the
   * code.
   */
  protected rows(reservation: ReservationRecord): RecordRow[] {
    const { sale_order_id, customer_id, service_type, service_regime_fee, confirmation_date } = reservation;
    // Empty start and end dates reach `showDate` as `false`. The confirmation date is checked
    // beforehand, so its optional row keeps `false` as its value.
    const day = (date: string | false) => showDate(date, 'DD/MM/YYYY', true);
    const sale = 'CRM_SALE_STATUS_SALE_ORDER';
    return [
      { label: 'CRM_RESERVATION_CODE', value: reservation.number },
      pairRow('CRM_RESERVATION_PRODUCT', reservation.product_id),
      this.Agency() ? this.linkRow(sale, sale_order_id, '/app/sales/order-view') : pairRow(sale, sale_order_id),
      this.Agency() ? this.clientRow(customer_id) : pairRow('CRM_COMUN_CLIENT', customer_id),
      pairRow('CRM_SALETEAM', reservation.team_id),
      pairRow('CRM_COMUN_SALEPERSON', reservation.commercial_id),
      { label: 'CRM_RESERVATION_CONFIRMATION_CODE', value: reservation.confirmation_number },
      { label: 'CRM_RESERVATION_NUMBER', value: reservation.reservation_number },
      { label: 'COMUN_DATE', value: day(reservation.req_date) },
      { label: 'CRM_ACCOUNTING_RPT_END_DATE', value: day(reservation.end_date) },
      this.timeRow('CRM_DATE_CREATE', reservation.create_date),
      { label: 'CRM_CONFIRMATION_DATE', value: confirmation_date && day(confirmation_date), optional: true },
      ...(service_type === 'lodging'
        ? [{ label: 'CRM_RESERVATION_REGIME_FEE', value: String(this.regimes.transform(service_regime_fee) || '--') }]
        : []),
      { label: 'CRM_RESERVATION_PAID_CUSTOMER', value: this.yesNo.transform(reservation.paid_customer) },
      { label: 'CRM_RESERVATION_PAID_SUPPLIER', value: this.yesNo.transform(reservation.paid_supplier) },
      { label: 'CRM_COMUN_NOTES', html: reservation.note },
    ];
  }

  /**
   * Asks for the confirmation number and a note, then sends them. A dialog closed without an
   * answer sends nothing.
   */
  private async onClick_Coordinated(reservation: ReservationRecord): Promise<void> {
    const { id } = reservation;
    const text = (label: string) => this.translate.instant(label);
    const typed = this.unsent.get(id) ?? {};
    // Stored before the dialog opens, so that `unsent` and the dialog share one object. Storing it
    // only after the answer would lose the input of a dialog that was closed.
    this.unsent.set(id, typed);
    // The last argument demands a confirmation number that isn't just spaces: '  ' is trimmed to
    // nothing and gives `false`, while 'AB 12' gives `true`. The note may stay empty.
    const answer = await this.dialogs.fill<Coordination>(
      'CRM_RESERVATION_COORDINATE',
      typed,
      [
        {
          name: 'confirmation_number',
          placeholder: `${text('CRM_RESERVATION_CONFIRMATION_CODE')}*`,
          attributes: { autocapitalize: 'off', autocorrect: false, spellcheck: false },
        },
        { name: 'note', type: 'textarea', placeholder: text('CRM_COMUN_NOTES') },
      ],
      'CRM_RESERVATION_STATUS_COORDINATED',
      ({ confirmation_number }) => !!confirmation_number.trim(),
    );
    // The request runs inside `change` of the base class, which also gets the reservation that the
    // user had in view.
    if (answer) await this.change(reservation, () => this.coordinateReservation(id, answer));
  }

  /**
   * Takes two calls: the first creates a wizard with the input, and the second presses its button.
   * If either fails, the error leaves this method before `unsent` is cleared, so the next dialog
   * starts with the same input.
   */
  private async coordinateReservation(id: number, { confirmation_number, note }: Coordination): Promise<void> {
    const { lang, uid } = this.odoo.getContext();
    // Both calls use this context. By Odoo's convention, `default_reservation_id` fills the field
    // `reservation_id` of the new wizard, which is why `create` passes only the number and the
    // note. The keys written here win over equal ones from `openedFrom`.
    const context = {
      ...openedFrom(this.VIEW_MODEL, id),
      default_reservation_id: id,
      lang,
      search_disable_custom_filters: true,
      uid,
    };
    const model = 'reservation.coordinate.wizard';
    const wizard = await this.odoo.callCreate<number>(model, 'create', [{ confirmation_number, note }], { context });
    // Without an id there is no wizard to run, so this stops before the button is pressed and
    // keeps the input.
    if (!wizard) throw new Error('The server has made no wizard.');
    await runButton(this.odoo, model, 'action_coordinated', wizard, context, uid);
    // Has to come last, as only a finished action makes the input obsolete. The next dialog for
    // this reservation then starts empty.
    this.unsent.delete(id);
  }
}
