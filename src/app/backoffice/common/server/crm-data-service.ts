import { inject, Injectable } from '@angular/core';
import { PictureService } from '../../../core/device/picture-service';
import { ArrayUtils } from '../../../core/lists/array-utils';
import { OdooService } from '../../../core/server/odoo-service';
import { FieldList, Many2onePair } from '../../../core/server/records';
import { isRefusal } from '../../../core/server/server-error';
import { waitToRetry } from '../../../core/server/wait-to-retry';
import { toIds, Values } from '../../../form/form-values';
import { OdooFieldLists } from './odoo-field-lists';
import { openedFrom, runButton } from './run-button';

/** The values of the wizard that turns a lead into an opportunity. */
type ConversionValues = Values & {
  opportunity_ids?: number[];
  /** What to do about the client: create a contact, take `partner_id`, or leave it empty. */
  action?: 'create' | 'exist' | 'nothing';
  partner_id?: number | false;
};

/** What decides about the client of a lead that becomes an opportunity. */
interface ConvertibleLead {
  id: number;
  partner_id: Many2onePair | false;
  email_from: string | false;
}

export interface NamedRecord {
  id: number;
  display_name: string;
}

export interface LeadTag extends NamedRecord {
  color: number;
}

export interface MeetingAttendee {
  id: number;
  partner_id: Many2onePair | false;
}

export interface InvoiceLine {
  id: number;
  name: string;
  quantity: number;
  uom_id: Many2onePair | false;
  account_id: Many2onePair | false;
  price_unit: number;
  discount: number;
  price_subtotal: number;
  invoice_line_tax_ids: number[];
  /** Undefined until the taxes are loaded. */
  ids?: { invoice_line_tax_ids: NamedRecord[] };
}

/** The request contexts for payments from customers and payments to suppliers. */
export const paymentContexts = {
  customer: { default_partner_type: 'customer', default_payment_type: 'inbound' },
  supplier: { default_partner_type: 'supplier', default_payment_type: 'outbound' },
};

/**
 * Requests that several back-office pages share. Failed reads reject. Methods that add related records return a copy of
 * the given record.
 */
@Injectable({ providedIn: 'root' })
export class CrmDataService {
  private readonly odoo = inject(OdooService);
  private readonly pictures = inject(PictureService);

  // The server's default values for a new record. Many-to-one fields are ids without names.

  getDefaultEditLead(): Promise<Values> {
    return this.getDefaults('crm.lead', OdooFieldLists.LEAD_DEFAULT_FIELDS, {
      default_type: 'lead',
      search_default_type: 'lead',
      needaction_menu_ref: 'crm.menu_crm_opportunities',
      search_default_to_process: 1,
    });
  }

  getDefaultEditOpportunity(): Promise<Values> {
    return this.getDefaults('crm.lead', OdooFieldLists.OPPORTUNITY_DEFAULT_FIELDS, {
      default_user_id: this.odoo.getContext().uid,
      for_quoted_leads: 0,
      search_default_assigned_to_me: 1,
      default_type: 'opportunity',
    });
  }

  getDefaultEditQuotation(): Promise<Values> {
    return this.getDefaults('sale.order', OdooFieldLists.SALE_ORDER_DEFAULT_FIELDS, { hide_sale: true });
  }

  getDefaultEditPurchaseQuotation(): Promise<Values> {
    return this.getDefaults('purchase.order', OdooFieldLists.PURCHASE_QUOTATION_DEFAULT_FIELDS, {
      search_default_todo: 1,
    });
  }

  getDefaultEditPurchaseOrder(): Promise<Values> {
    return this.getDefaults('purchase.order', OdooFieldLists.PURCHASE_ORDER_DEFAULT_FIELDS, { search_default_todo: 1 });
  }

  getDefaultEditPurchasePayment(): Promise<Values> {
    return this.getDefaults('account.payment', OdooFieldLists.PAYMENT_DEFAULT_FIELDS, paymentContexts.supplier);
  }

  getDefaultEditSalesPayment(): Promise<Values> {
    return this.getDefaults('account.payment', OdooFieldLists.PAYMENT_DEFAULT_FIELDS, paymentContexts.customer);
  }

  getDefaultEditSalesPaymentForInvoice(invoice: number): Promise<Values> {
    return this.getDefaults('account.payment', OdooFieldLists.PAYMENT_DEFAULT_FIELDS, this.getPaymentContext(invoice));
  }

  /** The request context for a payment of a customer's invoice. */
  getPaymentContext(invoice: number): Values {
    return {
      ...openedFrom('account.invoice', invoice),
      default_invoice_ids: [[4, invoice, null]],
      journal_type: 'sale',
      search_disable_custom_filters: true,
      type: 'out_invoice',
    };
  }

  getDefaultEditMeeting(opportunity?: number): Promise<Values> {
    return this.getDefaults('calendar.event', OdooFieldLists.MEETING_DEFAULT_FIELDS, {
      search_disable_custom_filters: true,
      ...this.getMeetingContext(opportunity),
    });
  }

  /** The request context for a new meeting about an opportunity. */
  getMeetingContext(opportunity?: number): Values {
    if (!opportunity) return {};
    return {
      ...openedFrom('crm.lead', opportunity),
      default_opportunity_id: opportunity,
      search_default_opportunity_id: opportunity,
      default_partner_id: false,
    };
  }

  private getDefaults(model: string, fields: FieldList, context: Values): Promise<Values> {
    const { lang, uid } = this.odoo.getContext();
    return this.odoo.sendRequest(`/web/dataset/call_kw/${model}`, {
      model,
      method: 'default_get',
      args: [fields],
      kwargs: { context: { lang, tz: false, uid, ...context } },
    });
  }

  /** The default values of a quotation for an opportunity, which may lack a client, a sales team and a supervisor. */
  getCRMOPPORTUNITY_default_get(
    opportunity: number,
    partner?: number,
    team?: number,
    supervisor?: number,
  ): Promise<Values> {
    const fields = OdooFieldLists.SALE_ORDER_DEFAULT_FIELDS.map((field) =>
      field === 'amount_service_commission' ? 'employee_commission' : field,
    );
    const context = {
      ...openedFrom('crm.lead', opportunity),
      default_opportunity_id: opportunity,
      search_default_opportunity_id: opportunity,
      default_partner_id: partner,
      default_supervisory: supervisor,
      default_team_id: team,
      for_quoted_leads: 0,
      search_default_partner_id: false,
      search_disable_custom_filters: true,
    };
    return this.odoo.call('sale.order', 'default_get', [fields], { context });
  }

  // Converting a lead into an opportunity takes three requests. Each needs the response to the previous one.

  /**
   * For a lead without client and e-mail, the server proposes any contact whose name contains the lead's. That may be a
   * stranger, so a new contact is created instead.
   */
  async getCRMLEAD_default_get({ id, partner_id, email_from }: ConvertibleLead): Promise<ConversionValues> {
    const fields = ['user_id', 'name', 'opportunity_ids', 'team_id', 'action', 'partner_id'];
    const defaults = await this.callConversion<ConversionValues>('default_get', id, fields);
    const isStranger = defaults.partner_id && !partner_id && !email_from;
    return isStranger ? { ...defaults, action: 'create', partner_id: false } : defaults;
  }

  /** Resolves with the wizard's id. Converts only this lead, even if the server proposes to merge it with others. */
  getCRMLEAD_create(lead: number, defaults: ConversionValues): Promise<number> {
    const opportunity_ids = ArrayUtils.prepareArrayIds4Remplace(defaults.opportunity_ids);
    return this.callConversion('create', lead, { ...defaults, name: 'convert', opportunity_ids });
  }

  getCRMLEAD_callButton(lead: number, wizard: number): Promise<unknown> {
    const context = { ...openedFrom('crm.lead', lead), search_disable_custom_filters: true };
    const { uid } = this.odoo.getContext();
    return runButton(this.odoo, 'crm.lead2opportunity.partner', 'action_apply', wizard, context, uid);
  }

  /** New contacts get higher ids. */
  async getNewestContact(): Promise<number | undefined> {
    const { records } = await this.odoo.searchRead4List<NamedRecord>('res.partner', [], ['id'], {}, 'id desc', 0, 1);
    return records[0]?.id;
  }

  /**
   * Clears the description of the contact that was created for a lead, and of its company. The server has copied the
   * lead's internal notes there, where everybody can read them. Contacts up to the id `newest` existed before: they keep
   * their descriptions. Tries again after a lost connection.
   */
  async clearContactNotes(lead: number, newest: number): Promise<void> {
    for (let failures = 0; failures < 10; failures++) {
      try {
        const [{ partner_id }] = await this.read<Values>('crm.lead', [lead], ['partner_id']);
        const contact = toIds(partner_id) as number;
        if (!(contact > newest)) return;
        const [{ parent_id }] = await this.read<Values>('res.partner', [contact], ['parent_id']);
        const created = [contact, toIds(parent_id) as number].filter((id) => id > newest);
        await this.odoo.call('res.partner', 'write', [created, { comment: false }]);
        return;
      } catch (error) {
        if (isRefusal(error)) throw error;
        await waitToRetry(failures);
      }
    }
  }

  private callConversion<T>(method: string, lead: number, arg: unknown): Promise<T> {
    const context = { ...openedFrom('crm.lead', lead), needaction_menu_ref: 'crm.menu_crm_opportunities' };
    return this.odoo.call<T>('crm.lead2opportunity.partner', method, [arg], { context });
  }

  getCRMViewLostReason(): Promise<Many2onePair[]> {
    return this.odoo.callList('crm.lost.reason', 'name_search', [], { name: '', args: [], operator: 'ilike' });
  }

  /** Adds the tags of a lead, an opportunity or an order. */
  async getCRMIds<T extends { tag_ids: number[] }>(record: T): Promise<T & { ids: { tags: LeadTag[] } }> {
    const tags = await this.read<LeadTag>('crm.lead.tag', record.tag_ids, OdooFieldLists.LEAD_TAG_FIELDS);
    return { ...record, ids: { tags } };
  }

  /** Adds the attendees, tags and reminders of a meeting. */
  async getMeetingIds<T extends { attendee_ids: number[]; categ_ids: number[]; alarm_ids: number[] }>(meeting: T) {
    const [attendees, tags, alarms] = await Promise.all([
      this.read<MeetingAttendee>('calendar.attendee', meeting.attendee_ids, ['partner_id', 'state', 'email']),
      this.read<NamedRecord>('calendar.event.type', meeting.categ_ids, ['display_name']),
      this.read<NamedRecord>('calendar.alarm', meeting.alarm_ids, ['display_name']),
    ]);
    return { ...meeting, ids: { attendees, tags, alarms } };
  }

  /** Adds the lines of an invoice, without the names of their taxes. */
  async getInvoiceIds<T extends { invoice_line_ids: number[] }>(
    invoice: T,
  ): Promise<T & { order_line: InvoiceLine[] }> {
    const order_line = await this.read<InvoiceLine>(
      'account.invoice.line',
      invoice.invoice_line_ids,
      OdooFieldLists.INVOICE_LINE_FIELDS,
      true,
    );
    return { ...invoice, order_line };
  }

  /** Adds the names of the taxes to the lines of an invoice. Lines whose taxes cannot be read stay without names. */
  async getInvoiceTaxesIds<T extends { order_line: InvoiceLine[] }>(invoice: T): Promise<T> {
    const order_line = await Promise.all(
      invoice.order_line.map(async (line) => {
        const taxes = this.read<NamedRecord>('account.tax', line.invoice_line_tax_ids, ['display_name']);
        return { ...line, ids: { invoice_line_tax_ids: await taxes.catch(() => []) } };
      }),
    );
    return { ...invoice, order_line };
  }

  /** The lines of a quotation or a sale order. Their taxes are ids; `getTaxNames` loads the names. */
  getProductData<T>(ids: number[]): Promise<T[]> {
    return this.read('sale.order.line', ids, OdooFieldLists.SALE_ORDER_LINE_FIELDS, true);
  }

  /** The lines of a request for quotation or a purchase order, with taxes as ids. */
  getPurchaseProductData<T>(ids: number[]): Promise<T[]> {
    return this.read('purchase.order.line', ids, OdooFieldLists.PURCHASE_ORDER_LINE_FIELDS, true);
  }

  async getTaxNames(ids: number[]): Promise<Many2onePair[]> {
    return ids.length ? this.odoo.callList('account.tax', 'name_get', [ids], {}, true) : [];
  }

  private read<T>(model: string, ids: number[], fields: FieldList, asAdmin = false): Promise<T[]> {
    return this.odoo.read(model, ids, fields, asAdmin);
  }

  getClientImg(partner: number): string {
    return this.pictures.getImageURL(partner, 'res.partner', 'image_small', 48, 48);
  }

  getProductImg(product: number): string {
    return this.pictures.getImageURL(product, 'product.product', 'image_small', 48, 48);
  }
}
