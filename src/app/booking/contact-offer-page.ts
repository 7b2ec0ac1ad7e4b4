import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ProductRecord } from '../catalogue/services/catalogue-records';
import { ContactOfferState } from '../catalogue/services/offer-states';
import { firstOf, OnepageCheckoutData, OnepageDataService } from '../catalogue/services/onepage-data-service';
import { DialogService } from '../core/dialogs/dialog-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { dayjs } from '../core/language/dates';
import { oneAtATime } from '../core/lists/one-at-a-time';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { RecordState } from '../core/navigation/navigation-states';
import { onPageOpened } from '../core/navigation/on-page-opened';
import { PositionRecord } from '../core/server/records';
import { CommunicationService } from '../core/session/communication-service';
import { UserService } from '../core/session/user-service';
import { BackBtnComponent } from '../shared/back-btn-component';
import { CalendarPicker } from '../shared/calendar-picker';
import { ChoiceField } from '../shared/choice-field';
import { DateMultiFormatPipe } from '../shared/date-multi-format-pipe';
import { DateTimePicker } from '../shared/date-time-picker';
import { NeedLoginBox } from '../shared/need-login-box';
import { NoFalseAnswerPipe } from '../shared/no-false-answer-pipe';
import { PersonsPopover } from '../shared/persons-popover';
import { Booking, countPersons, newRooms } from './booking';
import { BOOKING_KINDS, checkoutBody, NEGOTIABLE, renegotiationBody } from './booking-kinds';
import { OfferContactService } from './offer-contact-service';

const address = '/app/contact-offer';

/** Where a customer chooses dates, persons and rooms of an offer, sees what that costs and reserves it. */
@Component({
  selector: 'app-contact-offer',
  imports: [
    BackBtnComponent,
    ChoiceField,
    CurrencyPipe,
    DateMultiFormatPipe,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonList,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NeedLoginBox,
    NoFalseAnswerPipe,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './contact-offer-page.html',
  styleUrls: ['./booking.css', './contact-offer-page.css'],
})
export class ContactOfferPage implements ViewWillEnter {
  private readonly GetDataOfferContact = inject(OfferContactService);
  private readonly GetDataOnepage = inject(OnepageDataService);
  private readonly DirectChatHelper = inject(CommunicationService);
  private readonly users = inject(UserService);
  private readonly loading = inject(LoadingService);
  private readonly dialogs = inject(DialogService);
  private readonly calendar = inject(CalendarPicker);
  private readonly dateTimes = inject(DateTimePicker);
  private readonly translate = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly nav = inject(NavigationHistoryService);

  protected readonly needLogin = signal(false);
  protected readonly recoveryPosition = signal<PositionRecord>({ isDirectPage: true, pageName: address });
  protected readonly agenciaAdminUserPartner = signal<number | null>(null);
  protected readonly booking = signal(this.newBooking());

  protected readonly roomTypes = computed(() => this.booking().data?.product_variant_ids ?? []);
  protected readonly roomType = computed(() => {
    const room = this.roomTypes().find(({ id }) => id === this.booking().product_id());
    return room ? room.variant_name || room.name : '';
  });
  protected readonly places = computed(() => {
    const { kind, data } = this.booking();
    return Object.entries(kind.places ?? {}).flatMap(([label, field]) => {
      const place = data?.[field];
      return place ? [{ label, name: place[1] }] : [];
    });
  });
  protected readonly countPersons = countPersons;

  constructor() {
    onPageOpened<Partial<ContactOfferState>>((state = {}) => {
      const { data, agenciaAdminUserPartner = null } = state;
      this.recoveryPosition.set(
        data ? { isDirectPage: false, id: data.id } : { isDirectPage: true, pageName: address },
      );
      this.agenciaAdminUserPartner.set(agenciaAdminUserPartner);
      this.booking.set(this.newBooking(state));
      if (!this.users.isLogin()) return;
      this.booking().updatePrice();
      void this.loadOffer();
    });
  }

  ionViewWillEnter(): void {
    this.needLogin.set(!this.users.isLogin());
  }

  protected personsOf(count: number): string {
    return `${count} ${this.translate.instant(count === 1 ? 'CONTACT_OFFER_LABEL_PERSON' : 'CONTACT_OFFER_LABEL_PERSONS')}`;
  }

  protected async onClick_DataPikerIn(): Promise<void> {
    const { req_date, end_date } = this.booking();
    const day = await this.calendar.pickDay(req_date(), { showYears: true });
    if (day) this.changeDates(day, end_date());
  }

  protected async onClick_DataPikerOut(): Promise<void> {
    const { req_date, end_date, date_today } = this.booking();
    const range = await this.calendar.pickRange({ start: req_date(), end: end_date() }, date_today);
    if (range) this.changeDates(range.start, range.end);
  }

  /** The wheels show what they are given, so both sides speak UTC. */
  protected async pickTime(end: 'req_date' | 'end_date'): Promise<void> {
    const { req_date, end_date, date_today } = this.booking();
    const times = { req_date: req_date(), end_date: end_date() };
    const request = { value: times[end], withTime: true, min: date_today, minutes: [0, 15, 30, 45] };
    const time = await this.dateTimes.pick(request);
    if (!time) return;
    times[end] = dayjs.utc(time).format();
    this.changeDates(times.req_date, times.end_date);
  }

  protected async chooseRoomType(): Promise<void> {
    const { product_id } = this.booking();
    const options = this.roomTypes().map(({ id, name, variant_name }) => ({ label: variant_name || name, value: id }));
    const answer = await this.dialogs.choose('CONTACT_OFFER_LABEL_TYPE_HAB', options, product_id() ?? undefined);
    if (!answer?.value) return;
    product_id.set(answer.value);
    this.onEvent_changePrice();
  }

  /** Another number of rooms begins with one adult in each. */
  protected async chooseQTYHab(): Promise<void> {
    const { habs } = this.booking();
    const options = [1, 2, 3, 4, 5].map((count) => ({ label: String(count), value: count }));
    const answer = await this.dialogs.choose('CONTACT_OFFER_LABEL_QTY_HAB', options, habs().length);
    if (!answer?.value) return;
    habs.set(newRooms(answer.value));
    this.onEvent_changePrice();
  }

  protected onChangeHouseRooms(ids: number[]): void {
    this.booking().selectHab.set(ids);
    this.onEvent_changePrice();
  }

  /** For a room, counted from 1, or for the whole booking. However it is left, what was changed counts. */
  protected async onClick_PersonsPopover(event: Event, habposition?: number): Promise<void> {
    const options = { label: 'CONTACT_OFFER_LABEL_PERSONS', cssClass: 'personCounterPopover' };
    await this.dialogs.ask(PersonsPopover, { page: this.booking(), habposition }, options, event);
    this.onEvent_changePrice();
  }

  protected onEvent_changePrice(): void {
    this.booking().updatePrice();
  }

  protected readonly onClick_Offer = oneAtATime(async () => {
    const data = await this.lockDuring(() => this.reserve());
    if (data) await this.navController.navigateForward('/app/onepage', { state: { data } });
  });

  protected readonly onClick_Accept = oneAtATime(async () => {
    const { id } = this.booking().data!;
    await this.answerOffer(() => this.GetDataOfferContact.setOffer(id, 'Acepto la oferta', null, 1));
  });

  protected readonly onClick_Renegotiate = oneAtATime(() =>
    this.answerOffer(async () => {
      const booking = this.booking();
      await booking.needPrice();
      await this.GetDataOfferContact.setOfferParams(renegotiationBody(booking.selection()));
    }),
  );

  protected onClick_Modify(): void {
    this.booking().haggle();
  }

  protected onClick_Back(): void {
    this.booking().showEdits.set(false);
    this.booking().renegotiate.set(false);
  }

  protected onClick_DirectChat(partner: number): void {
    void this.DirectChatHelper.launchDirectChat(partner, address, this.booking().data);
  }

  protected onClick_Contact(): void {
    const state: Partial<RecordState<ProductRecord>> = { data: this.booking().data };
    void this.navController.navigateForward('/app/contact-information', { state });
  }

  private newBooking({ data, fromView }: Partial<ContactOfferState> = {}): Booking {
    const kind = (fromView && BOOKING_KINDS[fromView]) || NEGOTIABLE;
    const booking = new Booking(kind, data, (body) => this.GetDataOfferContact.onchangePrice(body));
    if (kind.notice) booking.errorMsg.set(this.translate.instant(kind.notice));
    return booking;
  }

  private changeDates(start: string, end: string): void {
    this.booking().setDates(start, end);
    this.onEvent_changePrice();
  }

  /** Puts the booking into the cart; answers nothing when the server has something against it. */
  private async reserve(): Promise<OnepageCheckoutData | undefined> {
    const booking = this.booking();
    await booking.needPrice();
    if (booking.isRefused()) return undefined;
    await this.GetDataOfferContact.setOfferParams(checkoutBody(booking.kind, booking.selection()));
    const data = await this.GetDataOnepage.getOnepagePayment();
    if (!firstOf(data.website_sale_order)) throw new Error('The cart is empty.');
    return data;
  }

  private async loadOffer(): Promise<void> {
    const booking = this.booking();
    const product = booking.product_id();
    if (booking.kind !== NEGOTIABLE || !product) return;
    try {
      const offer = await this.GetDataOfferContact.getOfferSaleOrder(product);
      if (offer.so) booking.showOffer(offer);
    } catch (error) {
      await this.loading.showError(error);
    }
  }

  private async answerOffer(answer: () => Promise<unknown>): Promise<void> {
    const isAnswered = await this.lockDuring(async () => {
      await answer();
      return true;
    });
    if (isAnswered) this.nav.onClick_BeforePage();
  }

  /** What is being reserved must not change meanwhile: no tap closes the overlay. */
  private lockDuring<T>(work: () => Promise<T>): Promise<T | undefined> {
    return this.loading.during(work, { backdropDismiss: false });
  }
}
