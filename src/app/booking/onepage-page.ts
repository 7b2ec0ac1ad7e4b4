import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import {
  AcquirerRecord,
  BookedLine,
  CheckoutState,
  ConfirmationState,
  firstOf,
  OnepageCheckoutData,
} from '../catalogue/checkout/onepage-data-service';
import { OrderNoteService } from '../catalogue/checkout/order-note-service';
import { PaymentService } from '../catalogue/checkout/payment-service';
import { ProductDataService } from '../catalogue/services/product-data-service';
import { LatestLoad, overtaken } from '../core/async/latest-load';
import { oneAtATime } from '../core/async/one-at-a-time';
import { PictureService } from '../core/device/picture-service';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { hasText } from '../core/html/has-text';
import { today } from '../core/language/dates';
import { showDate } from '../core/language/show-date';
import { showMoney } from '../core/language/show-money';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { AccountTabState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { CommunicationService } from '../core/session/communication-service';
import { UserService } from '../core/session/user-service';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { FallbackPicture } from '../shared/pictures/fallback-picture';
import { RecordRow, RecordRows } from '../shared/records/record-rows';
import { OutsideHtml } from '../shared/texts/outside-html';
import { amountRows } from './amount-rows';

/** The checkout: the order, the payment methods and the button that pays. */
@Component({
  selector: 'app-onepage',
  imports: [
    BackBtnComponent,
    FallbackPicture,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonList,
    IonRadio,
    IonRadioGroup,
    IonTextarea,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    OutsideHtml,
    RecordRows,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './onepage-page.html',
  styleUrls: ['./booking.css', './onepage-page.css'],
})
export class OnepagePage {
  private readonly payments = inject(PaymentService);
  private readonly notes = inject(OrderNoteService);
  private readonly products = inject(ProductDataService);
  private readonly pictures = inject(PictureService);
  private readonly DirectChatHelper = inject(CommunicationService);
  private readonly dialogs = inject(DialogService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly users = inject(UserService);
  private readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);
  private readonly router = inject(Router);
  protected readonly firstOf = firstOf;
  protected readonly hasText = hasText;
  private readonly reads = new LatestLoad();

  protected readonly data = signal<OnepageCheckoutData | undefined>(undefined);
  protected readonly failed = signal(false);
  /** Whether the cart is empty. */
  protected readonly isEmpty = signal(false);
  protected readonly paymentMethodValue = signal<AcquirerRecord | undefined>(undefined);
  /** HTML about the chosen payment method. */
  protected readonly message = computed(() => this.paymentMethodValue()?.pre_msg);
  /** What the note begins with, such as the passengers of a flight. */
  protected readonly facts = signal('');
  protected readonly note = signal('');

  protected readonly contact = computed(() => firstOf(this.data()?.contact));
  /** Odoo leaves a line empty for each missing part of an address. */
  protected readonly address = computed(() => {
    const address = this.contact()?.contact_address || '';
    return address
      .split('\n')
      .filter((line) => line.trim())
      .join('\n');
  });
  protected readonly acquirers = computed(() => firstOf(this.data()?.acquirers) ?? []);
  protected readonly order = computed(() => firstOf(this.data()?.website_sale_order));
  /** Usually a single one. A flight back may have its own, and the cart may contain earlier reservations. */
  protected readonly lines = computed(() => this.order()?.website_order_line || []);
  /** Partner id of the agency's contact. */
  protected readonly partner_id = computed(() => {
    const agency = firstOf(firstOf(this.lines()[0]?.product_id)?.agency_id);
    const partner = firstOf(agency?.admin_user_agency_id)?.partner_id;
    return partner && partner[0];
  });

  protected readonly total = computed(() => showMoney(this.order()?.amount_total ?? 0));
  protected readonly amounts = computed(() => amountRows(this.order()));

  constructor() {
    inject(DestroyRef).onDestroy(() => this.reads.drop());
    const state = injectOpeningState<CheckoutState>();
    if (state?.data) this.takeCart(state.data, state.facts);
    else void this.readCart();
  }

  /** Shows the order in the cart. If the order has left the cart since the last payment, opens the user's trips. */
  protected async readCart(): Promise<void> {
    this.data.set(undefined);
    this.failed.set(false);
    const wasOpen = this.payments.isOpen;
    const data = await this.loading.during(() =>
      this.reads.run(async () => {
        await this.users.initializeUser();
        return this.payments.settle();
      }),
    );
    if (data === overtaken) return;
    this.failed.set(!data);
    if (!data) return;
    if (firstOf(data.website_sale_order) || !this.payments.isGone) {
      // The user was told to press "Pay" again, but for another order.
      return wasOpen && !this.payments.isOpen ? this.showChangedCart(data) : this.takeCart(data);
    }
    await this.openTrips();
    if (wasOpen) await this.payments.showOrderGone();
  }

  /** Opens the user's trips, which show orders that have left the cart, unless the user has left this page. */
  private async openTrips(): Promise<void> {
    const state: AccountTabState = { tabs: 'trips' };
    if (this.router.url.startsWith('/app/onepage')) {
      await this.navController.navigateForward('/app/myaccount/myaccount', { state, replaceUrl: true });
    }
    this.clear();
  }

  /** The page may stay open, but its data must not appear with the next order. */
  private clear(): void {
    this.data.set(undefined);
    this.isEmpty.set(true);
    this.note.set('');
  }

  private showChangedCart(data: OnepageCheckoutData): Promise<void> {
    this.takeCart(data);
    return this.loading.showText(this.translate.instant('ONEPAGE_PAYMENT_CHANGED'));
  }

  private takeCart(data: OnepageCheckoutData, facts?: string): void {
    const order = firstOf(data.website_sale_order);
    this.isEmpty.set(!order);
    this.data.set(order && data);
    this.paymentMethodValue.set(undefined);
    this.note.set(order ? this.notes.begin(order, facts) : '');
    this.facts.set(this.notes.facts);
  }

  protected keepNote(note: string): void {
    this.note.set(note);
    this.notes.write(note);
  }

  protected getDetails(line: BookedLine): RecordRow[] {
    const optional = true;
    const day = (date: string | false) => date && showDate(date, 'DD/MM/YYYY', true);
    const count = (value: number | false) => (value ? String(value) : false);
    return [
      // With several lines, the subtotal would look like the price of one.
      ...(this.lines().length > 1 ? [] : [this.amounts()[0]]),
      { label: 'CONTACT_OFFER_LABEL_CHECKIN', value: day(line.req_date), optional },
      { label: 'CONTACT_OFFER_LABEL_CHECKOUT', value: day(line.end_date), optional },
      { label: 'ONEPAGE_PAYMENT_LABEL_NUMNIGHT', value: count(line.nights), optional },
      { label: 'CONTACT_OFFER_LABEL_ADULTS', value: count(line.adult_count), optional },
      { label: 'CONTACT_OFFER_LABEL_CHILD_TOP', value: count(line.child_count), optional },
      { label: 'CONTACT_OFFER_LABEL_BABIES_TOP', value: count(line.baby_count), optional },
    ];
  }

  protected getAdquirerImg(id: number): string {
    return this.pictures.getImageURL(id, 'payment.acquirer');
  }

  protected getImgProduct(id: number): string {
    return this.products.getProductImg(id);
  }

  protected onClick_Custom(template: number): void {
    void this.products.onProductTemplateSelected(template);
  }

  protected onClick_DirectChat(partner: number): void {
    void this.DirectChatHelper.launchDirectChat(partner, this.router.url);
  }

  /** The checkout may be open since yesterday, also because the app reopens there. Asks if the first day has passed. */
  private async acceptsDay(): Promise<boolean> {
    const hasPassed = this.lines().some(({ req_date }) => req_date && req_date < today());
    return !hasPassed || this.dialogs.confirm('ONEPAGE_PAYMENT_AGAIN_TITLE', 'ONEPAGE_PAYMENT_PAST');
  }

  protected readonly onClick_Pay = oneAtATime(async () => {
    const [order, acquirer] = [this.order(), this.paymentMethodValue()];
    if (!order || !acquirer) return;
    const answer = await this.payments.mayGoOn();
    if (answer === 'settled') return this.openTrips();
    if (answer === 'no' || !(await this.acceptsDay())) return;
    // The user has to wait for the result of the payment, so a tap doesn't close the overlay.
    const data = await this.loading.during(() => this.payments.pay(order, acquirer.id), { backdropDismiss: false });
    if (!data) return;
    if ('website_sale_order' in data) return this.showChangedCart(data);
    // Otherwise the next order of the same offer would start with this note.
    this.notes.clear();
    const state: ConfirmationState = { data, order: order.id, acquirer };
    // Back must not lead to the paid checkout or to its booking form.
    this.nav.closePagesAfter(this.nav.getDefaultHref(2));
    await this.navController.navigateForward('/app/onepage/onepage-confirmation', { state, replaceUrl: true });
  });
}
