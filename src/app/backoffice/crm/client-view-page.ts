/*
 * Shows one partner, as a customer or as a vendor, with its details and buttons to its related
 * records. `getIds` adds signals for the data that arrives late: tags and invoice totals.
 * `actions` and `rows` then turn the record into plain descriptions, which `BackOfficeView` gets
 * through the page, and they must cope with a record whose `ids` are not there yet. The buttons
 * open lists limited to this partner, either by its id or, for invoices, by a whole domain.
 */
import { ChangeDetectionStrategy, Component, inject, signal, Signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Address, addressLine } from '../../core/language/address-line';
import { showDate } from '../../core/language/show-date';
import { ClientFilterState } from '../../core/navigation/navigation-states';
import { Domain, Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { LeadTag } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { runButton } from '../common/server/run-button';
import { BackOfficeView } from '../common/view/back-office-view';
import { RecordHead, ViewedRecord } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { RecordAction } from '../common/view/record-actions';
import { CrmViewPage } from './crm-view-page';
import { LangPipe } from './lang-pipe';

/**
 * Fields typed with `false` are those that may be empty in Odoo. The three counts come with the
 * record itself, unlike the totals in `ids`.
 */
interface PartnerRecord extends ViewedRecord, Address {
  display_name: string;
  is_company: boolean;
  customer: boolean;
  supplier: boolean;
  meeting_count: number;
  opportunity_count: number;
  sale_order_count: number;
  pax: boolean;
  is_airline: boolean;
  dob: string | false;
  website: string | false;
  category_id: number[];
  function: string | false;
  phone: string | false;
  mobile: string | false;
  fax: string | false;
  email: string | false;
  title: Many2onePair | false;
  lang: string | false;
  comment: string | false;
  /** Related data that loads separately, after the record is shown. `awaited` is the number of tags still loading. */
  ids?: {
    /**
     * Grows by one tag per answer, in the order of arrival, which can differ from `category_id`.
     */
    tags: Signal<LeadTag[]>;
    awaited: Signal<number>;
    total_invoiced: Signal<RecordAction['total']>;
    /** Only for vendors. */
    supplier_invoice_count?: Signal<RecordAction['total']>;
  };
}

/** A customer, or a vendor at the address "partner-view". */
@Component({
  selector: 'app-client-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class ClientViewPage extends CrmViewPage<PartnerRecord> {
  /**
   * Read once from the address. It affects the title only; the buttons depend on the `customer`
   * and `supplier` flags of the record, so a partner that is both has both sets in either view.
   */
  private readonly isProvider = inject(ActivatedRoute).snapshot.url[0].path === 'partner-view';
  /**
   * `rows` needs the words in code rather than in a template, so the pipes are created by hand. As
   * fields they are created in an injection context, which any `inject` call in them would need.
   */
  private readonly trueFalse = new TrueFalsePipe();
  private readonly lang = new LangPipe();

  readonly title = this.isProvider ? 'CRM_COMUN_PARTNER' : 'SALES_DASHBOARD_CUSTOMER';
  readonly VIEW_MODEL = 'res.partner';
  protected readonly VIEW_FIELDS = OdooFieldLists.PARTNER_VIEW_FIELDS;
  /** Without this, the server would send the whole photo, which the view loads by its address. */
  protected override readonly VIEW_CONTEXT = { bin_size: true };

  /**
   * Starts the requests but waits for none of them, so a slow tag or total does not hold back the
   * record. The results reach the view through the signals.
   */
  protected override async getIds(partner: PartnerRecord): Promise<PartnerRecord> {
    const tags = signal<LeadTag[]>([]);
    // With `category_id` [4, 9] this starts at 2. If tag 9 arrives, `tags` holds it and the count
    // is 1; if tag 4 then fails, the count is 0 and `tags` still holds only 9. Without tags it
    // starts at 0.
    const awaited = signal(partner.category_id.length);
    // One request per tag, so that a failed one costs only its own tag. The empty handler absorbs
    // the error, and `finally` counts down in both cases; otherwise the row would wait for a tag
    // that never comes.
    for (const id of partner.category_id) {
      this.odoo
        .callList<LeadTag>('res.partner.category', 'read', [id])
        .then(
          ([tag]) => tags.update((others) => [...others, tag]),
          () => {},
        )
        .finally(() => awaited.update((count) => count - 1));
    }
    const total_invoiced = this.readTotal(partner.id, 'total_invoiced');
    // For a partner that is not a supplier nothing is requested, and the signal stays undefined.
    const supplier_invoice_count = partner.supplier ? this.readTotal(partner.id, 'supplier_invoice_count') : undefined;
    // The copy leaves the received record untouched and carries the signals along, so later
    // answers need no new record.
    return { ...partner, ids: { tags, awaited, total_invoiced, supplier_invoice_count } };
  }

  protected override head({ id, display_name }: PartnerRecord): RecordHead {
    return { title: display_name, picture: this.crm.getClientImg(id) };
  }

  /**
   * Reads the total signals while it builds the list, so a computed or a template that calls it
   * runs again when a total arrives.
   */
  protected override actions(partner: PartnerRecord): RecordAction[] {
    const { id, customer, supplier, ids } = partner;
    // Shared by the three lists that filter by the partner's id; the two invoice lists need a
    // domain instead.
    const state: ClientFilterState = { client: id };
    const meetings: RecordAction = {
      icon: 'calendar-outline',
      label: 'CRM_COMUN_MEETINGS',
      total: partner.meeting_count,
      open: () => this.openList('/app/sales/meetings', state),
    };
    const opportunities: RecordAction = {
      icon: 'star-outline',
      label: 'SALES_DASHBOARD_OPPORTUNITYS',
      total: partner.opportunity_count,
      open: () => this.openList('/app/sales/opportunitys', state),
    };
    const invoices: RecordAction = {
      icon: 'receipt-outline',
      label: 'CRM_SALE_ORDENLINE_INVOICED',
      total: ids ? ids.total_invoiced() : null,
      isMoney: true,
      open: () => this.onClick_Invoiced(id),
    };
    // `??` replaces only a missing signal or value, which then counts as loading. A total of 0 or
    // `false` passes through; with `||` both would turn into null and the skeleton would stay.
    const bills: RecordAction = {
      icon: 'receipt-outline',
      label: 'SALES_DASHBOARD_INVOICES_PROVIDER',
      total: ids?.supplier_invoice_count?.() ?? null,
      open: () => this.onClick_VendorBills(id),
    };
    const sales: RecordAction = {
      icon: 'cash-outline',
      label: 'SALES_TITLE',
      total: partner.sale_order_count,
      open: () => this.openList('/app/sales/quotations', state),
    };
    // Meetings are there for everyone. A customer gets four buttons, a mere vendor two, and a
    // partner that is both gets five, with the bills between invoices and sales.
    return [
      meetings,
      ...(customer ? [opportunities, invoices] : []),
      ...(supplier ? [bills] : []),
      ...(customer ? [sales] : []),
    ];
  }

  /**
   * The order here is the order on the screen. A company has no birth date row, and the tags row
   * takes undefined for both arguments until `ids` exists.
   */
  protected rows(partner: PartnerRecord): RecordRow[] {
    const { website, title, lang } = partner;
    const birthdate = { label: 'CRM_SALE_BIRTHDATE', value: showDate(partner.dob, 'DD-MM-YYYY', true) };
    return [
      { label: 'CRM_SALE_IS_PASSENGER', value: this.trueFalse.transform(partner.pax) },
      { label: 'CRM_SALE_IS_AIRLINE', value: this.trueFalse.transform(partner.is_airline) },
      ...(partner.is_company ? [] : [birthdate]),
      { label: 'CRM_COMUN_ADDRESS', value: addressLine(partner) },
      {
        label: 'PROFILE_VIEW_LABEL_WEBSITE',
        value: website,
        tap: () => this.links.openLink_SocialNetworkLink(website),
      },
      this.tagsRow(partner.ids?.tags(), partner.ids?.awaited()),
      { label: 'CRM_FUNCTION', value: partner.function },
      this.phoneRow('CRM_COMUN_PHONE', partner.phone),
      this.phoneRow('CRM_COMUN_MOBILE', partner.mobile),
      { label: 'CRM_COMUN_FAX', value: partner.fax },
      this.mailRow(partner.email),
      pairRow('CRM_TITLE', title),
      { label: 'CONFIG_LABEL_LANGUAGE', value: lang && String(this.lang.transform(lang)) },
      // Not internal notes: the contact's profile shows this text to everybody.
      { label: 'SOCIAL_COMUN_DESCRIPTION', html: partner.comment },
    ];
  }

  /**
   * The server decides which invoices belong to the partner: its button method returns an action,
   * and the domain of that action becomes the filter. Without an action or a domain, no list
   * opens.
   */
  private async onClick_Invoiced(id: number): Promise<void> {
    const { uid } = this.odoo.getContext();
    const action = await this.nav.prepare(() =>
      runButton<{ domain?: Domain }>(this.odoo, 'res.partner', 'open_partner_history', id, {}, uid),
    );
    if (action?.domain) this.openInvoices('/app/sales/invoices', action.domain);
  }

  /**
   * Needs no request, as the domain is built here. `child_of` matches the partner itself and the
   * contacts below it, so for id 12 the bills of its branches are included.
   */
  private onClick_VendorBills(id: number): void {
    const domain: Domain = [
      ['type', '=', 'in_invoice'],
      ['partner_id', 'child_of', id],
    ];
    this.openInvoices('/app/purchases/invoices', domain);
  }

  /**
   * Here `client` holds a whole domain instead of an id, which the type argument makes explicit.
   */
  private openInvoices(route: string, client: Domain): void {
    this.openList<ClientFilterState<Domain>>(route, { client });
  }
}
