/*
 * Holds, for each kind of back-office record, the names of the fields to request from the server.
 * `fields` turns a text of names into a list, and `without` derives a shorter list that keeps the
 * order of the rest. The static initializers run once, from top to bottom, so a list that is built
 * from another through `this` has to stand below it; above it, it would find undefined. Some lists
 * are one array under two names, others are separate arrays with the same names, so look at how a
 * list is built before changing it.
 */
import { fields } from '../../../core/server/field-list';
import { FieldList } from '../../../core/server/records';

/** The fields of a list that aren't among `names`. */
const without = (list: FieldList, names: string): FieldList =>
  list.filter((field) => !fields(names).some((name) => name === field));

/**
 * The fields that the back office reads for lists, views and forms, and for the default values of new records. An empty
 * list reads all fields.
 */
export class OdooFieldLists {
  // Leads and opportunities
  static readonly LEAD_LIST_FIELDS: FieldList = fields(`
    create_date name partner_id planned_revenue probability contact_name
  `);
  /**
   * With "message_ids" in it, a page that takes this list as its VIEW_FIELDS gets the tab for
   * messages. There is no "state" here, so such a page must name other `decisiveFields`, such as
   * "stage_id", before it changes records.
   */
  static readonly LEAD_VIEW_FIELDS: FieldList = fields(`
    date_deadline planned_revenue stage_id opt_out title company_id not_need_notification fax supervisory name
    message_bounce referred message_follower_ids campaign_id street contact_name partner_id description country_id city
    street2 active doc_count current_inactivity_id probability tag_ids team_id user_id zip priority type function phone
    partner_vat medium_id state_id email_from date_closed message_ids date_open partner_name inactivity_date_ids mobile
    source_id display_name __last_update
  `);
  /**
   * The same array as for the view, not a copy: a field added to the view is also read for the
   * form.
   */
  static readonly LEAD_EDIT_FIELDS: FieldList = this.LEAD_VIEW_FIELDS;
  /**
   * Written out by hand, so a new field of the view doesn't arrive here by itself. Compared with
   * the view, it lacks date_deadline, planned_revenue, stage_id, supervisory, partner_vat,
   * display_name and __last_update.
   */
  static readonly LEAD_DEFAULT_FIELDS: FieldList = fields(`
    opt_out title company_id not_need_notification fax name message_bounce referred message_follower_ids campaign_id
    street contact_name partner_id description country_id city street2 active doc_count current_inactivity_id
    probability tag_ids team_id user_id zip priority type function phone medium_id state_id email_from date_closed
    message_ids date_open partner_name inactivity_date_ids mobile source_id
  `);
  /**
   * Differs from the list of leads in two names: date_deadline and supervisory take the place of
   * create_date and contact_name.
   */
  static readonly OPPORTUNITY_LIST_FIELDS: FieldList = fields(`
    date_deadline name partner_id planned_revenue probability supervisory
  `);
  /**
   * Not simply a longer version of the lead's list: message_bounce, date_closed and date_open are
   * read for leads only. Code for both kinds must not count on these three.
   */
  static readonly OPPORTUNITY_VIEW_FIELDS: FieldList = fields(`
    date_deadline stage_id lost_reason day_open opt_out title company_id not_need_notification additional_requests_state
    fax day_close supervisory name date_dt_action referred message_follower_ids campaign_id street contact_name
    partner_id description date_conversion country_id next_activity_id city activity_count street2 active date_action
    date_start_action doc_count current_inactivity_id probability tag_ids date_action_last team_id state_act user_id zip
    priority prefeasibility_id type function additional_requests_value title_action phone partner_vat medium_id state_id
    email_from quotation_stage additional_requests message_ids sale_number partner_name planned_revenue
    inactivity_date_ids company_currency meeting_count mobile last_activity_id sale_amount_total source_id display_name
    __last_update
  `);
  /**
   * Has the same names as the view, with date_deadline and stage_id in other places. It is an
   * array of its own, though, so a field that both the view and the form need must be added to
   * both texts.
   */
  static readonly OPPORTUNITY_EDIT_FIELDS: FieldList = fields(`
    lost_reason day_open opt_out title company_id not_need_notification additional_requests_state fax day_close
    supervisory name date_dt_action referred message_follower_ids date_deadline campaign_id street contact_name
    partner_id description date_conversion country_id next_activity_id city activity_count street2 active date_action
    date_start_action doc_count current_inactivity_id probability tag_ids date_action_last team_id state_act user_id zip
    priority prefeasibility_id type function additional_requests_value title_action phone partner_vat medium_id state_id
    email_from quotation_stage additional_requests message_ids sale_number partner_name planned_revenue
    inactivity_date_ids company_currency stage_id meeting_count mobile last_activity_id sale_amount_total source_id
    display_name __last_update
  `);
  /**
   * Derived from the form's list, so a field added there also gets its default value requested.
   * Unlike the list for new leads, it keeps date_deadline, planned_revenue, stage_id, supervisory
   * and partner_vat.
   */
  static readonly OPPORTUNITY_DEFAULT_FIELDS: FieldList = without(
    this.OPPORTUNITY_EDIT_FIELDS,
    'display_name __last_update',
  );
  /**
   * The row of tags in a view needs two of these: display_name becomes the text of a badge, and
   * color its style, so that color 4 gives "badgeColor4".
   */
  static readonly LEAD_TAG_FIELDS: FieldList = fields('display_name name color supervisory');

  // Customers and suppliers
  static readonly PARTNER_LIST_FIELDS: FieldList = fields(`
    display_name title parent_id street country_id email city street2 state_id zip is_company color type phone mobile
    function category_id
  `);
  /**
   * Serves customers and suppliers alike, hence both the flags customer and supplier. The field
   * state_id is part of the address and is no substitute for "state", the default of
   * `decisiveFields`. The list of partners also reads color, which is missing here, so a record of
   * the list can't be replaced by one of the view without losing it.
   */
  static readonly PARTNER_VIEW_FIELDS: FieldList = fields(`
    property_product_pricelist opt_out title parent_id customer fax
    child_ids user_ids name customer_ids commercial_partner_id message_follower_ids pax_ids notify_email street
    company_type country_id supplier ref email picking_warn customer_reservation_ids city street2 state_id active zip
    reservation_ids message_bounce is_company comment image company_id sale_order_count property_delivery_carrier_id
    reservation_count type website user_id picking_warn_msg contracts_count booking_count phone
    property_purchase_currency_id mobile opportunity_count commission_id function surname pax message_ids company_name
    property_stock_supplier activities_count is_airline property_stock_customer category_id lang meeting_count dob
    display_name __last_update
  `);

  // Meetings
  static readonly MEETING_LIST_FIELDS: FieldList = fields(`
    allday description duration user_id start stop name start_datetime start_date stop_date
  `);
  /**
   * Contains each field of the meeting list, and adds among others stop_datetime, the attendees,
   * the alarms and the rule for repetition. Unlike the views of leads and partners, it doesn't
   * request __last_update.
   */
  static readonly MEETING_VIEW_FIELDS: FieldList = fields(`
    message_follower_ids allday categ_ids start_datetime duration month_by stop_date rrule attendee_status final_date
    message_ids user_id privacy tu recurrency week_list id start state location th partner_ids start_date day
    description is_attendee stop stop_datetime interval fr alarm_ids byday attendee_ids show_as count end_type name we
    mo su recurrent_id sa rrule_type display_name
  `);
  /**
   * Only display_name has to go, since the view has no __last_update. The field id stays in the
   * list.
   */
  static readonly MEETING_DEFAULT_FIELDS: FieldList = without(this.MEETING_VIEW_FIELDS, 'display_name');

  // Quotations and sale orders
  static readonly SALE_ORDER_LIST_FIELDS: FieldList = fields(`
    name date_order intercompany_reference partner_id amount_total state
  `);
  /**
   * Also the source of the list for default values below: a field added here is requested for new
   * orders too, unless it is named among the exceptions there.
   */
  static readonly SALE_ORDER_VIEW_FIELDS: FieldList = fields(`
    reservations_info amount_handling_fee purchase_count purchase_ordered reservation_count reservation_ids
    message_follower_ids order_line campaign_id currency_id medium_id client_order_ref intercompany_purchase_reference
    date_order partner_id message_ids invoice_count amount_tax delivery_count warehouse_id company_id note
    inactivity_limit_date state amount_discount effective_date pricelist_id amount_total incoterm intercompany_reference
    partner_invoice_id name confirmation_date amount_service_commission validity_date requested_date picking_policy
    payment_term_id supervisory amount_untaxed picking_ids origin opportunity_id commitment_date project_id
    invoice_status partner_shipping_id user_id has_intercompany_info intercompany_user_id related_project_id
    total_inactivity_time fiscal_position_id tag_ids source_id team_id display_name __last_update
  `);
  /**
   * A small part of the view's fields, written out separately. A form that needs one more field of
   * the order gets it only if it is added here, even when the view already reads it.
   */
  static readonly SALE_ORDER_EDIT_FIELDS: FieldList = fields(`
    order_line date_order partner_id state pricelist_id amount_total name confirmation_date validity_date amount_untaxed
    tag_ids display_name
  `);
  /**
   * Starts from the view, not from the much shorter list of the form. The first six names and the
   * last two of the view drop out, so the result runs from message_follower_ids to team_id. Other
   * counters, such as invoice_count and delivery_count, stay.
   */
  static readonly SALE_ORDER_DEFAULT_FIELDS: FieldList = without(
    this.SALE_ORDER_VIEW_FIELDS,
    `
    reservations_info amount_handling_fee purchase_count purchase_ordered reservation_count reservation_ids display_name
    __last_update
  `,
  );
  /**
   * For the records behind order_line: the order itself holds only the ids of its lines, so their
   * contents take a read of their own.
   */
  static readonly SALE_ORDER_LINE_FIELDS: FieldList = fields(`
    sequence product_id reservation_id service_regime_fee layout_category_id qty_invoiced qty_to_invoice
    analytic_tag_ids price_unit price_increase tax_id discount price_subtotal price_total procurement_ids state
    invoice_status customer_lead currency_id name booking_id
  `);

  // Invoices
  static readonly INVOICE_LIST_FIELDS: FieldList = fields(`
    display_name partner_id date_invoice name user_id amount_total_signed residual_signed state
  `);
  /**
   * The names go to the server as they stand, and TypeScript can't check them, so English and
   * Spanish ones alike must match the server's model letter by letter. The invoice list reads
   * amount_total_signed and residual_signed instead of amount_total and residual, so a row of the
   * list can't stand in for this record.
   */
  static readonly INVOICE_VIEW_FIELDS: FieldList = fields(`
    payment_count reservation_count amount_handling_fee auth_inv_id comment ebi_auth_key amount_irbpnr tipos_de_egreso
    xml_file num_doc_mod t_iva has_electronic_emission sent_to_center company_id ebi_auth_date sent payment_method_ids
    edig_id t_bi_iva amount_total amount_discount not_retention_description amount_subtotal_ice t_b_excenta_iva
    debit_note_invoice_id date_due additional_info_ids currency_id partner_id ret_voucher_id journal_id state
    incoterms_id t_b_excenta_ret_ir invoice_auth residual tax_line_ids move_name t_b_0_iva ebi_environment num_retention
    ebi_last_check_date origin partner_bank_id message_follower_ids number team_id ebi_state amount_tip user_id
    t_ret_iva name amount_tax type reference intercompany_reference debit_note_reason_ids
    date_invoice payment_term_id fiscal_position_id partner_shipping_id auth_doc_mod
    messsage_identification_code amount_subtotal amount_tax_retention ebi_messages_ids company_currency_id
    ebi_access_key message_ids account_id amount_ret_vat amount_ice emision_point_id id tipo_factura
    reconciled amount_ret_ir date_doc_mod t_ret_ir amount_untaxed ebi_send_date
    move_id t_bi_ir refund_invoice_id invoice_line_ids display_name __last_update
  `);
  /**
   * For the records behind invoice_line_ids. The quantity is called quantity and the taxes
   * invoice_line_tax_ids, unlike in the lines of orders, so the lists for lines can't be
   * exchanged.
   */
  static readonly INVOICE_LINE_FIELDS: FieldList = fields(`
    sequence product_id layout_category_id origin id name company_id account_id account_analytic_id
    analytic_distribution_id analytic_tag_ids quantity uom_id price_unit discount_type discount_value discount
    invoice_line_tax_ids price_subtotal currency_id
  `);

  // Payments
  static readonly PAYMENT_LIST_FIELDS: FieldList = fields('payment_date name journal_id partner_id amount state');
  /**
   * Has no message_ids, so a page with this list as its VIEW_FIELDS shows no tab for messages. It
   * does have state, which the check before a change compares by default.
   */
  static readonly PAYMENT_VIEW_FIELDS: FieldList = fields(`
    approvals_ids payment_type payment_date name journal_id payment_method_id payment_transaction_id advance_account_id
    partner_id amount company_id state currency_id partner_type tipos_de_egreso advance_ok observation communication
  `);
  /**
   * Each of these is among the view's fields too, but state is not here: a record read for the
   * form doesn't tell how far the payment has got.
   */
  static readonly PAYMENT_EDIT_FIELDS: FieldList = fields(`
    partner_id journal_id amount payment_date tipos_de_egreso communication advance_ok advance_account_id
    payment_transaction_id observation
  `);
  /**
   * Goes beyond the view: it contains all of the view's fields and others such as
   * payment_difference, invoice_ids and hide_payment_method. Therefore `without` can't derive it,
   * and a new field of the view has to be added here by hand.
   */
  static readonly PAYMENT_DEFAULT_FIELDS: FieldList = fields(`
    payment_token_id writeoff_account_id payment_difference payment_difference_handling invoice_ids comprobante_id
    approvals_ids communication journal_type currency_id partner_id id payment_method_id bank_transfer_id payment_date
    tipos_de_egreso approval_count advance_account_id company_id state bank_check_id has_invoices partner_type
    move_line_ids payment_transaction_id advance_ok name observation hide_payment_method payment_method_code
    destination_journal_id journal_id amount payment_type
  `);

  // Payment transactions
  static readonly TRANSACTION_LIST_FIELDS: FieldList = fields(`
    reference create_date acquirer_id partner_id partner_name amount fees state
  `);
  /**
   * Covers the fields of the transaction list and adds the details of the partner and the
   * acquirer. Without message_ids, it brings no tab for messages.
   */
  static readonly TRANSACTION_VIEW_FIELDS: FieldList = fields(`
    state_message create_date reference currency_id acquirer_id fees partner_id partner_name state partner_country_id
    acquirer_reference partner_address partner_email partner_lang sale_order_id payment_token_id partner_zip
    paypal_txn_type date_validate partner_city amount display_name
  `);

  // Requests for quotation and purchase orders
  static readonly PURCHASE_QUOTATION_LIST_FIELDS: FieldList = fields(`
    message_unread name date_order partner_id company_id date_planned origin intercompany_reference intercompany_user_id
    intercompany_state amount_untaxed amount_total currency_id state invoice_status
  `);
  /**
   * One array under two names: a column added for quotations is read for orders as well. If the
   * two are to differ, this needs a list of its own.
   */
  static readonly PURCHASE_ORDER_LIST_FIELDS: FieldList = this.PURCHASE_QUOTATION_LIST_FIELDS;
  /**
   * The root of a chain: the view of orders is derived from this list, and the default values of
   * quotations and orders from that one. A field added here therefore reaches all four, unless it
   * is left out on the way.
   */
  static readonly PURCHASE_QUOTATION_VIEW_FIELDS: FieldList = fields(`
    create_uid origin_sale_id origin message_follower_ids intercompany_requisition_reference approvals_ids
    intercompany_state currency_id invoice_ids date_order partner_id message_ids dest_address_id amount_untaxed
    is_shipped approval_count order_line company_id amount_tax state fiscal_position_id incoterm_id
    intercompany_reference req_notify_user_id invoice_count requisition_id payment_term_id partner_ref date_approve
    amount_total picking_count invoice_status name date_planned is_inter_company_document notes intercompany_user_id
    picking_ids picking_type_id intercompany_sale_reference default_location_dest_id_usage has_intercompany_info
    display_name
  `);
  /**
   * Whole names are compared, so leaving out origin_sale_id doesn't touch origin, which becomes
   * the first name of the result.
   */
  static readonly PURCHASE_ORDER_VIEW_FIELDS: FieldList = without(
    this.PURCHASE_QUOTATION_VIEW_FIELDS,
    'create_uid origin_sale_id',
  );
  /**
   * Empty means every field, not none. Don't derive a list from this one: `without` would return
   * an empty list again, and the names to leave out would be read after all.
   */
  static readonly PURCHASE_QUOTATION_EDIT_FIELDS: FieldList = [];
  /**
   * A separate empty array, unlike the lists that share one. Naming fields for quotations leaves
   * the form for orders reading everything.
   */
  static readonly PURCHASE_ORDER_EDIT_FIELDS: FieldList = [];
  /**
   * Built from the view of orders, although it is for quotations, so create_uid and origin_sale_id
   * are already gone and only display_name is left to remove.
   */
  static readonly PURCHASE_QUOTATION_DEFAULT_FIELDS: FieldList = without(
    this.PURCHASE_ORDER_VIEW_FIELDS,
    'display_name',
  );
  /**
   * Shares the array of the quotations, so new orders and new quotations request the same default
   * values.
   */
  static readonly PURCHASE_ORDER_DEFAULT_FIELDS: FieldList = this.PURCHASE_QUOTATION_DEFAULT_FIELDS;
  /**
   * For the records behind order_line of both quotations and orders. The taxes are in taxes_id
   * here, but in tax_id in the lines of sale orders.
   */
  static readonly PURCHASE_ORDER_LINE_FIELDS: FieldList = fields(`
    reservation_id product_id name date_planned product_qty price_unit taxes_id price_subtotal
  `);

  // Products
  static readonly PRODUCT_LIST_FIELDS: FieldList = fields(`
    uom_id list_price qty_available default_code sale_order_count opportunity_count display_name comercial_name
    company_id function phone email user_id is_company country_id parent_id active
  `);
  /**
   * Reads image_medium, where the view of partners reads image. There is no state, so a page that
   * changes products must set its own `decisiveFields`: the default would compare a field that the
   * view has not read.
   */
  static readonly PRODUCT_VIEW_FIELDS: FieldList = fields(`
    incoming_qty standard_price item_ids route_from_categ_ids company_id track_service property_stock_account_input
    route_ids image_medium name packaging_ids property_account_expense_id seller_ids message_follower_ids weight
    attribute_line_ids currency_id description_purchase virtual_available description_picking barcode active
    product_variant_count employee_commission_percent property_stock_account_output purchase_requisition warranty
    property_stock_procurement list_price purchase_line_warn_msg sale_line_warn_msg fe_aux_code qty_available sale_ok
    purchase_method purchase_ok property_valuation property_cost_method type property_stock_production supplier_taxes_id
    volume property_stock_inventory cost_method valuation sale_delay description_sale purchase_line_warn sale_line_warn
    uom_id default_code message_ids id uom_po_id property_account_income_id categ_id tracking intercompany
    property_account_creditor_price_difference outgoing_qty invoice_policy taxes_id display_name __last_update
  `);

  // Journal entries
  static readonly ENTRY_LIST_FIELDS: FieldList = fields(`
    date id tipo_comprobante no_comp name partner_id ref journal_id amount state currency_id
  `);
  /**
   * Unlike the list of entries, this has no partner_id; in the view, partners come with the lines,
   * whose ids are in line_ids.
   */
  static readonly ENTRY_VIEW_FIELDS: FieldList = fields(`
    tipos_de_egreso company_id currency_id narration journal_id state ref tipo_comprobante other_info date no_comp name
    amount its_template line_ids display_name
  `);
  /**
   * Two currencies need two fields: debit and credit are in company_currency_id, while
   * amount_currency is in currency_id.
   */
  static readonly ENTRY_LINE_FIELDS: FieldList = fields(`
    account_id partner_id name analytic_account_id analytic_distribution_id amount_currency company_currency_id
    currency_id debit credit date_maturity
  `);

  // Reservations
  static readonly RESERVATION_LIST_FIELDS: FieldList = fields(`
    number display_name event_id req_date product_id customer_id state service_type
  `);
  /**
   * Fields ending in "_ids", such as registration_ids and reservation_accommodation_ids, hold only
   * ids, so the related records take further reads. The list of reservations has event_id, which
   * is missing here.
   */
  static readonly RESERVATION_VIEW_FIELDS: FieldList = fields(`
    purchase_order_ids service_regime_fee create_date number team_id message_ids travel_destination_id adult_count
    paid_customer note confirmation_number registration_ids rent_room_price_ids state child_count service_type
    customer_id commercial_id end_date booking_ids sale_order_id req_date reservation_number product_id
    reservation_accommodation_ids confirmation_date paid_supplier baby_count travel_origin_id line_ids display_name
  `);
  /**
   * One accommodation of a reservation, with its own numbers of guests: adults, children and
   * babies. The reservation counts them separately in adult_count, child_count and baby_count.
   */
  static readonly RESERVATION_ACCOMMODATION_FIELDS: FieldList = fields(`
    name req_date children babies product_id only_adults accommodation_id reservation_id adults display_name
  `);
  /**
   * Here event_id is read for each registration, while the view of the reservation doesn't have
   * it. There is no display_name either, so a label has to come from name.
   */
  static readonly EVENT_REGISTRATION_FIELDS: FieldList = fields(`
    create_date partner_id name country_id email event_id event_ticket_id origin state message_needaction
  `);
}
