/*
 * Connects the booking form with the requests for prices, offers and reservations. The state
 * handed over on opening determines the kind of booking, and `Booking` holds the selection and its
 * price from then on. For a user who is logged in, the constructor requests the price and, where
 * the price can be negotiated, looks for a running offer of the agency. From there one path leads
 * through the checkout, the other through `answerOffer`, which accepts the offer or sends a
 * counter-offer. Bodies that contain the price are to be built only after `needPrice` has
 * resolved.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, linkedSignal, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { checkoutOpener } from '../catalogue/checkout/checkout-opener';
import { ProductRecord } from '../catalogue/services/catalogue-records';
import { ContactOfferState } from '../catalogue/services/offer-states';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LoadingService } from '../core/dialogs/loading-service';
import { showDate } from '../core/language/show-date';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { RecordState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { PositionRecord } from '../core/server/records';
import { CommunicationService } from '../core/session/communication-service';
import { UserService } from '../core/session/user-service';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { NeedLoginBox } from '../shared/loading/need-login-box';
import { NoFalseAnswerPipe } from '../shared/texts/no-false-answer-pipe';
import { Booking } from './booking';
import { BOOKING_KINDS, checkoutBody, NEGOTIABLE, renegotiationBody } from './booking-kinds';
import { OfferContactService } from './offer-contact-service';
import { OfferForm } from './offer-form';

const address = '/app/contact-offer';

/** The booking page: the customer selects dates, persons and rooms, sees the price and reserves the offer. */
@Component({
  selector: 'app-contact-offer',
  imports: [
    BackBtnComponent,
    CurrencyPipe,
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NeedLoginBox,
    NoFalseAnswerPipe,
    OfferForm,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './contact-offer-page.html',
  styleUrls: ['./booking.css', './contact-offer-page.css'],
})
export class ContactOfferPage implements ViewWillEnter {
  private readonly GetDataOfferContact = inject(OfferContactService);
  private readonly DirectChatHelper = inject(CommunicationService);
  private readonly users = inject(UserService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly nav = inject(NavigationHistoryService);
  private readonly openCheckout = checkoutOpener();

  protected readonly needLogin = signal(false);
  /**
   * Field initialisers run from top to bottom: this state must precede the fields that read it,
   * and the services above must exist before `newBooking` uses them. Without a state, the booking
   * has no product and is of the negotiable kind.
   */
  private readonly state = injectOpeningState<Partial<ContactOfferState>>() ?? {};
  /**
   * With a product, the position names its id and the chosen room type, from which a booking can
   * start again. Without one, only the address of this page is known.
   */
  protected readonly recoveryPosition: PositionRecord = this.state.data
    ? {
        isDirectPage: false,
        id: this.state.data.id,
        itemsPages: this.state.itemsPages,
        hab_selected: this.state.data.hab_selected,
      }
    : { isDirectPage: true, pageName: address };
  protected readonly agenciaAdminUserPartner = this.state.agenciaAdminUserPartner ?? null;
  protected readonly booking = this.newBooking(this.state);
  /**
   * Keeps the longest notice so far. After notices of 20, 35 and 10 characters it is still the one
   * with 35, and an empty or false notice doesn't reset it. Must follow `booking`, whose signal it
   * reads.
   */
  protected readonly longestNotice = linkedSignal<string | false, string>({
    source: this.booking.errorMsg,
    // On the first run there is no last value, so the comparison starts with an empty text. Of two
    // notices with equal length, the earlier one stays.
    computation: (notice, last) => {
      const longest = last?.value ?? '';
      return notice && notice.length > longest.length ? notice : longest;
    },
  });

  constructor() {
    // Without a login neither request is started. Both calls below handle their failures
    // themselves, so nothing has to wait for them here.
    if (!this.users.isLogin()) return;
    this.booking.updatePrice();
    void this.loadOffer();
  }

  ionViewWillEnter(): void {
    // Ionic keeps a page in its stack while another one covers it, and the constructor doesn't run
    // again on return. This check does, so a login or logout in between is noticed.
    this.needLogin.set(!this.users.isLogin());
  }

  /**
   * `check` and `reserve` are passed as functions and read the selection when they are called,
   * whereas the facts are fixed at the moment of the tap. `reserve` doesn't wait for a price
   * itself, so `check` has to come first.
   */
  protected readonly onClick_Offer = () =>
    this.openCheckout({ check: () => this.hasPrice(), reserve: () => this.reserve(), facts: this.getFacts() });

  protected readonly onClick_Accept = oneAtATime(async () => {
    // An offer is shown only if the booking has a variant, and variants come from `data`, so the
    // record exists once there is an offer to accept.
    const { id } = this.booking.data!;
    await this.answerOffer(() => this.GetDataOfferContact.setOffer(id, 'Acepto la oferta', null, 1));
  });

  protected readonly onClick_Renegotiate = oneAtATime(() =>
    this.answerOffer(async () => {
      const { booking } = this;
      // After a change of the selection its price is undefined until the server answers, and the
      // body would contain null. Waiting inside the callback also lets `answerOffer` deal with a
      // price that can't be obtained.
      await booking.needPrice();
      await this.GetDataOfferContact.setOfferParams(renegotiationBody(booking.selection()));
    }),
  );

  protected onClick_Modify(): void {
    // Also drops a running price request, whose answer would otherwise replace the subtotal of the
    // agency's offer.
    this.booking.startRenegotiation();
  }

  protected onClick_Back(): void {
    // Returns to the view of the offer. The selection and the offer itself are kept, so opening
    // the form again shows what was entered before.
    this.booking.showEdits.set(false);
    this.booking.renegotiate.set(false);
  }

  protected onClick_DirectChat(partner: number): void {
    void this.DirectChatHelper.launchDirectChat(partner, this.router.url, this.booking.data);
  }

  protected onClick_Contact(): void {
    const { data } = this.booking;
    const state: Partial<RecordState<ProductRecord>> = { data };
    // The id becomes a matrix parameter, as in "/app/contact-information;of=12", so different
    // offers have different addresses. The record itself travels in the navigation state, where
    // the contact page looks for it.
    void this.navController.navigateForward(['/app/contact-information', { of: data?.id }], { state });
  }

  private newBooking({ data, fromView }: Partial<ContactOfferState> = {}): Booking {
    // A missing code and one without an entry both lead to the negotiable kind.
    const kind = (fromView && BOOKING_KINDS[fromView]) || NEGOTIABLE;
    const booking = new Booking(kind, data, (body) => this.GetDataOfferContact.onchangePrice(body));
    // Set before the first price request. The notice is longer than one character, so the booking
    // counts as refused until that request ends and replaces it.
    if (kind.notice) booking.errorMsg.set(this.translate.instant(kind.notice));
    return booking;
  }

  /** The hours of a rental car, which customer and agency can read only in the order's note. */
  private getFacts(): string {
    const { kind, req_date, end_date } = this.booking;
    // Other kinds are booked by day and have no hours to report. For a car the result has two
    // lines, pickup first.
    if (!kind.rows.includes('times')) return '';
    const show = (label: string, time: string) =>
      `${this.translate.instant(label)}: ${showDate(time, 'DD/MM/YYYY HH:mm', true)}`;
    return [show('RENTALCAR_PICKUP', req_date()), show('RENTALCAR_DELIVER', end_date())].join('\n');
  }

  /** Resolves with false if the server has refused the booking. */
  private async hasPrice(): Promise<boolean> {
    // Rejects if the repeated request fails as well. False therefore means something else: a price
    // is there, but the server's message came with it.
    await this.booking.needPrice();
    return !this.booking.isRefused();
  }

  private reserve(): Promise<unknown> {
    const { booking } = this;
    // The body carries the price that the user has seen, next to the data that the price request
    // had.
    return this.GetDataOfferContact.setOfferParams(checkoutBody(booking.kind, booking.selection()));
  }

  private async loadOffer(): Promise<void> {
    const { booking } = this;
    const product = booking.product_id();
    // Only negotiable bookings can have an offer of the agency. The variant is null if the record
    // has none or the chosen one isn't among them, and then there is nothing to look up.
    if (booking.kind !== NEGOTIABLE || !product) return;
    try {
      const offer = await this.GetDataOfferContact.getOfferSaleOrder(product);
      // Without an order in the answer the form stays visible, as it does after an error.
      if (offer.so) booking.showOffer(offer);
    } catch (error) {
      await this.loading.showError(error);
    }
  }

  /**
   * Common path of accepting and renegotiating. The callback contains all the work that can fail,
   * so `succeeds` covers it and `leaveAfter` learns whether the answer went through.
   */
  private async answerOffer(answer: () => Promise<unknown>): Promise<void> {
    // The user must not change the form meanwhile, so a tap doesn't close the overlay.
    await this.nav.leaveAfter(() => this.loading.succeeds(answer, { backdropDismiss: false }));
  }
}
