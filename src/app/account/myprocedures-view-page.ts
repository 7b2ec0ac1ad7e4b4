/*
 * Shows an order with its facts, totals and lines, and fetches its PDF. The base class supplies
 * the order in `data`, which `read` gets from the server; the rows and totals are recomputed from
 * it. An order in state 'sent' with a payment method also causes a second request for the payment
 * texts, and these join the rows once they arrive. The download is independent of that and works
 * from the order's id alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, resource } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { OnepageDataService } from '../catalogue/checkout/onepage-data-service';
import { CommunityMemberService } from '../communication/common/community-member-service';
import { oneAtATime } from '../core/async/one-at-a-time';
import { FileSaveService } from '../core/device/file-save-service';
import { UserText } from '../core/dialogs/user-text';
import { showDate } from '../core/language/show-date';
import { showMoney } from '../core/language/show-money';
import { OdooService } from '../core/server/odoo-service';
import { Many2onePair } from '../core/server/records';
import { hasResponse, unreadable } from '../core/server/server-error';
import { keepAsking } from '../core/server/wait-to-retry';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { OrderLineCard } from '../shared/records/order-line-card';
import { RecordRow, RecordRows } from '../shared/records/record-rows';
import { RecordViewPage } from '../shared/records/record-view-page';
import { saleLineFacts } from '../shared/records/sale-line-facts';
import { OutsideHtml } from '../shared/texts/outside-html';
import { ViewPagerComponent } from '../shared/toolbars/view-pager-component';
import { MyAccountDataService, ProcedureRecord } from './my-account-data-service';
import { SaleViewStatusPipe } from './sale-view-status-pipe';

/** One of the user's orders, which can be saved as a PDF. */
@Component({
  selector: 'app-myprocedures-view',
  imports: [
    BackBtnComponent,
    InfoBoxComponent,
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    OrderLineCard,
    OutsideHtml,
    RecordRows,
    SaleViewStatusPipe,
    TranslatePipe,
    ViewPagerComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './myprocedures-view-page.html',
  styleUrl: './myprocedures-view-page.css',
})
export class MyproceduresViewPage extends RecordViewPage<ProcedureRecord> {
  private readonly getData = inject(MyAccountDataService);
  private readonly getDataCommunity = inject(CommunityMemberService);
  private readonly checkout = inject(OnepageDataService);
  private readonly odoo = inject(OdooService);
  private readonly files = inject(FileSaveService);

  /** The payment method of an order that isn't paid yet. */
  private readonly acquirer = computed(() => {
    // A state of 'sent' with the pair `[7, 'Transfer']` gives 7. Another state, or an order
    // without a method, gives undefined.
    const order = this.data();
    return order?.state === 'sent' && order.payment_acquirer_id ? order.payment_acquirer_id[0] : undefined;
  });
  /**
   * Follows `acquirer`. With undefined as its params a resource stays idle, so no texts are
   * requested for other orders.
   */
  private readonly paymentTexts = resource({
    params: this.acquirer,
    loader: ({ params }) => keepAsking(() => this.checkout.getPaymentTexts(params)),
  });

  protected readonly rows = computed(() => {
    const order = this.data();
    return order ? this.getRows(order) : [];
  });
  protected readonly totals = computed((): RecordRow[] => {
    const order = this.data();
    if (!order) return [];
    const { amount_untaxed, amount_tax, amount_total } = order;
    // The total contains the commission and other charges, which the page doesn't read. A refund has negative ones.
    const charges = amount_total - amount_untaxed - amount_tax;
    // With 100 untaxed, 21 tax and a total of 125, the charges are 4 and get a value. With a total
    // of 121.01 they are about 0.01, and the value is false. The limit lies above one cent because
    // floating-point subtraction can leave slightly more than 0.01. `Math.abs` makes it hold for
    // refunds too.
    return [
      { label: 'SALE_VIEW_LABEL_AMOUNTUNTAXED', value: showMoney(amount_untaxed) },
      { label: 'SALE_VIEW_LABEL_TAXED', value: showMoney(amount_tax) },
      // A difference of one cent comes from rounding.
      { label: 'PROCEDURES_CHARGES', value: Math.abs(charges) > 0.015 && showMoney(charges), optional: true },
      { label: 'SALE_VIEW_LABEL_TOTAL', value: showMoney(amount_total) },
    ];
  });

  protected read(id: number): Promise<ProcedureRecord> {
    return this.getData.getProcedureItem(id);
  }

  /** Blames the connection whatever the reason is. */
  protected override fail(): Promise<void> {
    return super.fail('COMUN_LOADING_DATA_ERROR');
  }

  protected readonly downloadInvoice = oneAtATime(async (id: number) => {
    // Encloses both requests and the saving, so the loading state lasts until the file has been
    // handed over.
    await this.loading.during(async () => {
      try {
        // Order 42 is first requested as `/report/pdf/sale.report_saleorder/42`. If that fails
        // with a response from the server, `/my/orders/pdf/42` is tried. A failure of the second
        // request isn't caught here and reaches the outer `catch`.
        const document = await this.readPdf(`/report/pdf/sale.report_saleorder/${id}`).catch((error) => {
          // Without a response, another request would only take more time.
          if (!hasResponse(error)) throw error;
          // Odoo refuses this report to customers, who have an address of their own for it.
          return this.readPdf(`/my/orders/pdf/${id}`);
        });
        // Reached only with content that `readPdf` has accepted. The `await` matters: without it,
        // a failure to save would bypass the `catch` below.
        await this.files.saveandOpenFile(document, `document_${id}.pdf`);
      } catch {
        // Replaces the technical cause, whether from the requests or the saving, with one message
        // for the user.
        throw new UserText('COMUN_LOADING_ERROR');
      }
    });
  });

  /** The response may be a web page that explains an error. It must not replace a PDF that was saved earlier. */
  private async readPdf(path: string): Promise<Blob> {
    const content = await this.odoo.sendRequestGet(path);
    // A PDF begins with `%PDF-`, whereas a web page begins with something like `<html`. The type
    // is checked first, because `slice` and `text` are only certain to exist on a Blob. Five bytes
    // are enough, so the whole file isn't decoded as text.
    if (!(content instanceof Blob) || (await content.slice(0, 5).text()) !== '%PDF-') throw unreadable('PDF');
    // Sets the type explicitly instead of relying on the one that came with the response.
    return new Blob([content], { type: 'application/pdf' });
  }

  protected factsOf(line: ProcedureRecord['order_line'][number]) {
    // Joins the tax names into one text. A tax without a name still counts: the names 'IVA' and ''
    // become 'IVA, --'.
    return saleLineFacts(line, line.tax_id.map(({ name }) => name || '--').join(', '));
  }

  /**
   * Called from within the `rows` computed, so reading `paymentTexts` here makes the rows update
   * when the texts arrive. `hasValue` is asked before `value`; while the texts are idle, loading
   * or failed, `payment` is false and its row is left out.
   */
  private getRows(order: ProcedureRecord): RecordRow[] {
    const { partner_invoice_id: payer, partner_shipping_id: receiver, note } = order;
    // May name the account for a bank transfer.
    const payment = this.paymentTexts.hasValue() && this.paymentTexts.value().join('');
    // An empty date is false and stays false, which lets the filter below drop its row.
    const time = (date: string | false) => date && showDate(date, 'DD/MM/YY HH:mm:ss');
    // Empty values are allowed in this list. The receiver's row has a value only if both partners
    // are set and their ids differ: payer 5 and receiver 5 give false, payer 5 and receiver 8 give
    // the name of 8.
    const rows: RecordRow[] = [
      { label: 'SALE_VIEW_LABEL_CUSTOMER', value: nameOf(order.partner_id) },
      { label: 'PROCEDURES_BILL_TO', value: nameOf(payer), tap: () => this.openPartner(payer) },
      {
        label: 'PROCEDURES_SHIP_TO',
        value: payer && receiver && payer[0] !== receiver[0] && nameOf(receiver),
        tap: () => this.openPartner(receiver),
      },
      { label: 'PROCEDURES_YOUR_CONTACT', value: nameOf(order.user_id) },
      { label: 'PROCEDURES_QUOTE_DATE', value: time(order.date_order) },
      { label: 'SALE_VIEW_LABEL_VALIDITYDATE', value: time(order.validity_date) },
      { label: 'PROCEDURES_YOUR_REFERENCE', value: order.client_order_ref },
      { label: 'SALE_VIEW_LABEL_PAYMENTTERM', value: nameOf(order.payment_term_id) },
    ];
    // The note and the payment texts are added after the filter, since they carry `html` and no
    // `value` and would be removed by it.
    return [
      ...rows.filter(({ value }) => value),
      ...(note ? [{ label: 'ONEPAGE_PAYMENT_LABEL_OBSERVATIONS', html: note }] : []),
      ...(payment ? [{ label: 'ONEPAGE_PAYMENT_LABEL_PAYMENT', html: payment }] : []),
    ];
  }

  private openPartner(partner: Many2onePair | false): void {
    // The first element of the pair is the partner's id. An order without this partner has false
    // here, and the tap does nothing.
    if (partner) void this.getDataCommunity.openItemView(partner[0]);
  }
}

/**
 * Keeps "no record" apart from "record without a name": false stays false and its row is dropped,
 * while `[7, '']` gives '--' and its row remains.
 */
const nameOf = (pair: Many2onePair | false) => pair && (pair[1] || '--');
