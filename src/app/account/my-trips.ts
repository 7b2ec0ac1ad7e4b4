/*
 * Lists the user's orders page by page, with a filter, and lets the user open an order, share it
 * on the wall or go to the reservations. `reset` sets the filter and starts the list over, which
 * calls `read` for page 1; that read also settles an open payment, so that the list reflects its
 * outcome. `refresh` compares the payment count noted at that read with the current one to decide
 * whether the list must load again. Orders opened from here come back through `ordersRead` and
 * update their row in place.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PaymentService } from '../catalogue/checkout/payment-service';
import { WallService } from '../communication/common/wall-service';
import { oneAtATime } from '../core/async/one-at-a-time';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { showMoney } from '../core/language/show-money';
import { ListPager } from '../core/lists/list-pager';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { MyReservationsState } from '../core/navigation/navigation-states';
import { injectOutdatedCheck } from '../core/navigation/page-renewal';
import { UserService } from '../core/session/user-service';
import { DateMultiFormatPipe } from '../shared/dates/date-multi-format-pipe';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { ListEnd } from '../shared/loading/list-end';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { PagedRecords } from '../shared/loading/paged-records';
import { MyAccountDataService, ProcedureFilter, ProcedureItem } from './my-account-data-service';
import { ProcedureFilterWheel } from './procedure-filter-wheel';
import { ProcedureStatusPipe } from './procedure-status-pipe';
import { SaleOrderFieldLists } from './sale-order-field-lists';
import { SaleViewStatusPipe } from './sale-view-status-pipe';

/** The user's orders, and a link to the reservations. */
@Component({
  selector: 'app-my-trips',
  imports: [
    DateMultiFormatPipe,
    InfoBoxComponent,
    IonBadge,
    IonButton,
    IonIcon,
    ListEnd,
    LoadErrorBox,
    ProcedureStatusPipe,
    SaleViewStatusPipe,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './my-trips.html',
  styleUrl: './my-trips.css',
})
export class MyTrips {
  private readonly getData = inject(MyAccountDataService);
  private readonly payments = inject(PaymentService);
  private readonly wall = inject(WallService);
  private readonly dialogs = inject(DialogService);
  private readonly loading = inject(LoadingService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly navController = inject(NavController);
  private readonly translate = inject(TranslateService);
  private readonly users = inject(UserService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isOutdated = injectOutdatedCheck();

  protected readonly procedures_state = signal<ProcedureFilter>('all');
  /**
   * `read` only notes that an order has gone; the message waits until a page has loaded. Clearing
   * the flag here keeps later pages from repeating it.
   */
  protected readonly list = new PagedRecords<ProcedureItem>((page) => this.read(page), {
    loaded: () => {
      if (this.isOrderGone) void this.payments.showOrderGone();
      this.isOrderGone = false;
    },
  });
  /** `payments.confirmed` when the first page was read: the orders of later payments are missing. */
  private confirmed = 0;
  /** Whether the user has yet to learn that the order of an open payment has left the cart. */
  private isOrderGone = false;

  protected readonly showMoney = showMoney;

  constructor() {
    // The list doesn't load again after a look at an order, whose state may have changed since.
    this.getData.ordersRead
      .pipe(takeUntilDestroyed())
      .subscribe(({ id, state, user_id, date_order, validity_date, amount_total }) => {
        // Picks fields instead of spreading the whole record: its `order_line` has another shape
        // than the list's, which sharing needs for the product template.
        const shown = { state, user_id, date_order, validity_date, amount_total };
        this.list.records.update((trips) => trips.map((trip) => (trip.id === id ? { ...trip, ...shown } : trip)));
      });
    // Comes last, when all fields are initialised, because the first read uses the filter, the
    // list and the payment fields.
    this.reset();
  }

  /** Reloads the list from the first page. */
  reset(filter: ProcedureFilter = 'all'): void {
    // Must be set before the list starts over, since `read` takes the filter from this signal.
    this.procedures_state.set(filter);
    void this.list.startOver();
  }

  /** Call when the page is shown again. Reloads the list if it is outdated or a payment has been confirmed. */
  async refresh(): Promise<void> {
    const isGone = await this.payments.settleIfOpen();
    // A load that is still running checks this itself.
    if (this.list.isLoading() || this.destroyRef.destroyed) return;
    // `||=` keeps an earlier `true` that the user hasn't been told about yet.
    this.isOrderGone ||= isGone;
    // Passes the current filter, as `reset()` alone would go back to 'all'. If page 1 was read at
    // a count of 2 and a payment has since made it 3, the list starts over.
    if (isGone || this.confirmed !== this.payments.confirmed) this.reset(this.procedures_state());
    else if (this.isOutdated()) await this.list.reload(1);
  }

  private async read(page: number) {
    const fields = { items: SaleOrderFieldLists.ProcedureListFields, pager: [] };
    const query = { filter: this.procedures_state(), fields, page };
    if (page === 1) {
      // The call stands before `||` so that it runs even when the flag is already set. It is
      // awaited before the orders are requested, so the page can include an order whose payment it
      // has just settled.
      this.isOrderGone = (await this.payments.settleIfOpen()) || this.isOrderGone;
      // Noted before the request: a payment confirmed while the request runs makes the counts
      // differ, and the next `refresh` loads the list again.
      this.confirmed = this.payments.confirmed;
    }
    const { items, pager } = await this.getData.getListMyProcedures(query);
    return { items, hasMore: ListPager.getPageOfPager(page, pager).hasMoreData };
  }

  protected async openPicker(): Promise<void> {
    const filter = await this.dialogs.ask<ProcedureFilter>(
      ProcedureFilterWheel,
      { value: this.procedures_state() },
      { label: 'COMUN_FILTER', cssClass: 'date-time-picker' },
    );
    // Without a choice the list stays as it is. Choosing the current filter again still reloads
    // it.
    if (filter) this.reset(filter);
  }

  protected readonly onClickMyReservations = oneAtATime(async () => {
    const user = await this.nav.prepare(() => this.users.getUser());
    if (!user) return;
    // A user without a partner has a falsy `partner_id`, which is passed on as null.
    const state: MyReservationsState = { myReservations: user.partner_id || null };
    await this.navController.navigateForward('/app/sales/reservations/false', { state });
  });

  /**
   * Reading the order also emits it on `ordersRead`, so the row is already up to date when the
   * user comes back.
   */
  protected readonly onClickView = oneAtATime((id: number) =>
    this.getData.onProcedureSelected(id, ListPager.getListofPages(this.list.records())),
  );

  protected readonly onClick_ShareWall = oneAtATime(async ({ id, product_id, order_line }: ProcedureItem) => {
    const [product] = product_id;
    // The draft is kept under the order's id, so each order has its own text and attempts. The
    // dialog stores what is typed as it changes, and a closed dialog can open again with that
    // text.
    const { text, attempts } = this.wall.getDraft(`order ${id}`);
    const initial = text() || product.name || this.translate.instant('WALL_COMMENT_PH');
    const comment = await this.dialogs.write('WALL_VIEW_SHARE_WALL', initial, 'WALL_PUBLISH_OK', (typed) =>
      text.set(typed),
    );
    // Only `undefined` means that the dialog was left without publishing; an empty comment goes
    // on.
    if (comment === undefined || !(await attempts.mayStart())) return;
    // Taken from the first line's first product. A pair such as [12, 'Hotel'] shares id 12;
    // without a template, the id of the order's first product is used.
    const template = order_line[0]?.product_id[0]?.product_tmpl_id;
    const isFlight = product.service_type === 'transport' && product.product_type === 'flight';
    const share = () =>
      this.wall.shares(template ? template[0] : product.id, isFlight ? 'travel.booking' : 'product.template', comment);
    const isShared = await this.loading.succeeds(() => attempts.run(share), 'WALL_VIEW_SHARE_WALL_MSG');
    if (!isShared) return;
    // Cleared only after success, so a failed attempt leaves the text for the next one.
    text.set('');
    await this.loading.showText(this.translate.instant('WALL_VIEW_SHARE_WALL_OK'));
  });
}
