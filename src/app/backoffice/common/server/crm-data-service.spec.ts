/*
 * Checks the requests that the CRM data service sends and how it treats the answers. The real
 * services run on top of a fake server that takes the place of the device's HTTP layer, so the
 * expectations cover the final request bodies. A test first fills `answers`, by route or by model
 * and method, then calls the service and compares its result or what `sentTo` recorded. Default
 * values, lead conversion, the clearing of contact notes and invoice lines are covered.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../../core/device/http';
import { FakeServer } from '../../../core/server/fake-server';
import { OdooService } from '../../../core/server/odoo-service';
import { CrmDataService } from './crm-data-service';
import { OdooFieldLists } from './odoo-field-lists';

describe('CrmDataService', () => {
  let server: FakeServer;
  let crm: CrmDataService;

  beforeEach(() => {
    // Stored before any service is injected. The uid 7 comes back in the expected contexts, while
    // the time zone must not: default values are requested with `tz: false`.
    localStorage.setItem('user_context', JSON.stringify({ uid: 7, lang: 'es_ES', tz: 'America/Bogota' }));
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: DeviceHttp, useValue: server }],
    });
    crm = TestBed.inject(CrmDataService);
  });

  // Keeps the stored user context from leaking into other tests.
  afterEach(() => localStorage.clear());

  const { MEETING_DEFAULT_FIELDS, OPPORTUNITY_DEFAULT_FIELDS, PAYMENT_DEFAULT_FIELDS } = OdooFieldLists;

  // Columns: title, request, model, requested fields, and the context entries expected besides
  // language, time zone and uid.
  it.each<[string, () => Promise<unknown>, string, unknown, object]>([
    [
      'an opportunity of the user',
      () => crm.getDefaultEditOpportunity(),
      'crm.lead',
      OPPORTUNITY_DEFAULT_FIELDS,
      { default_user_id: 7, for_quoted_leads: 0, search_default_assigned_to_me: 1, default_type: 'opportunity' },
    ],
    [
      'a payment of an invoice',
      () => crm.getDefaultEditSalesPaymentForInvoice(5),
      'account.payment',
      PAYMENT_DEFAULT_FIELDS,
      {
        active_id: 5,
        active_ids: [5],
        active_model: 'account.invoice',
        default_invoice_ids: [[4, 5, null]],
        journal_type: 'sale',
        search_disable_custom_filters: true,
        type: 'out_invoice',
      },
    ],
    [
      'a meeting about an opportunity',
      () => crm.getDefaultEditMeeting(31),
      'calendar.event',
      MEETING_DEFAULT_FIELDS,
      {
        search_disable_custom_filters: true,
        active_id: 31,
        active_ids: [31],
        active_model: 'crm.lead',
        default_opportunity_id: 31,
        search_default_opportunity_id: 31,
        default_partner_id: false,
      },
    ],
    [
      'any other meeting',
      () => crm.getDefaultEditMeeting(),
      'calendar.event',
      MEETING_DEFAULT_FIELDS,
      { search_disable_custom_filters: true },
    ],
  ])("requests the default values of %s in the user's current language", async (_, ask, model, fields, context) => {
    const route = `/web/dataset/call_kw/${model}`;
    server.answers[route] = { name: 'New' };
    // Differs from the stored es_ES, so the test fails if the language is taken from the storage
    // instead of the current context.
    TestBed.inject(OdooService).setContextLang('en_US');
    expect(await ask()).toEqual({ name: 'New' });
    const kwargs = { context: { lang: 'en_US', tz: false, uid: 7, ...context } };
    // Comparing the whole list also proves that exactly one request was sent.
    expect(server.sentTo(route)).toEqual([{ model, method: 'default_get', args: [fields], kwargs }]);
  });

  // Has neither client nor address, so any contact the server proposes for it counts as a
  // stranger. `as const` keeps the type `false`, which `boolean` would not satisfy.
  const lead = { id: 3, partner_id: false as const, email_from: false as const };

  // The second row lacks `opportunity_ids`, which must become an empty list rather than fail.
  it.each([
    [{ name: 'merge', opportunity_ids: [4, 9], team_id: 2 }, [4, 9]],
    [{ name: 'merge', team_id: 2 }, []],
  ])('converts only the chosen lead, even if the server proposes a merge: %o', async (defaults, ids) => {
    const wizard = 'crm.lead2opportunity.partner';
    server.answers = {
      [`${wizard} default_get`]: defaults,
      [`${wizard} create`]: 88,
      '/web/dataset/call_button': false,
    };
    // Runs the three steps from the inside out: the defaults go into `create`, and its answer 88
    // is the wizard whose button is pressed.
    await crm.getCRMLEAD_callButton(3, await crm.getCRMLEAD_create(3, await crm.getCRMLEAD_default_get(lead)));

    const context = { active_id: 3, active_ids: [3], active_model: 'crm.lead' };
    // The proposed ids are still sent, wrapped in one command 6 that replaces the whole list; only
    // `name` turns from merge to convert. The context is matched in part, since this request
    // carries a further entry.
    expect(server.sentTo(`${wizard} create`)).toEqual([
      expect.objectContaining({
        args: [{ name: 'convert', opportunity_ids: [[6, false, ids]], team_id: 2 }],
        kwargs: { context: expect.objectContaining(context) },
      }),
    ]);
    // Here the context must match exactly, and `context_id` is the uid of the user.
    expect(server.sentTo('/web/dataset/call_button')).toEqual([
      {
        model: wizard,
        method: 'action_apply',
        domain_id: null,
        context_id: 7,
        args: [[88], { ...context, search_disable_custom_filters: true }],
      },
    ]);
  });

  // The server proposes contact 9 both times. Only the lead without an address drops it and asks
  // for a new contact.
  it.each([
    ['a stranger', lead, { action: 'create', partner_id: false }],
    ['the owner of the address', { ...lead, email_from: 'ana@correo.example' }, { action: 'exist', partner_id: 9 }],
  ])('decides without another request whether the proposed contact is %s', async (_, lead, client) => {
    server.answers = { 'crm.lead2opportunity.partner default_get': { action: 'exist', partner_id: 9 } };
    expect(await crm.getCRMLEAD_default_get(lead)).toEqual(client);
  });

  // Columns: title, contact of the lead, its company, and the id lists expected in writes. With 50
  // as the newest earlier id, 52 and 51 are both new, 51 with company 8 leaves only 51, and 37
  // ends the method before any write.
  it.each<[string, number, number, number[][]]>([
    ['a new contact and its new company', 52, 51, [[52, 51]]],
    ['a new contact, but not its old company', 51, 8, [[51]]],
    ['no client that a colleague has entered meanwhile', 37, 8, []],
  ])('clears the notes of %s', async (_, contact, company, cleared) => {
    server.answers = {
      'crm.lead read': [{ id: 3, partner_id: [contact, 'Ana'] }],
      'res.partner read': [{ id: contact, parent_id: [company, 'Bodegas'] }],
      'res.partner write': true,
    };
    await crm.clearContactNotes(3, 50);
    // An empty list of writes demands that no write request was sent at all.
    const writes = cleared.map((ids) => expect.objectContaining({ args: [ids, { comment: false }] }));
    expect(server.sentTo('res.partner write')).toEqual(writes);
  });

  it('adds lines and tax names to an invoice, and leaves out taxes that cannot be read', async () => {
    const invoice = { id: 5, invoice_line_ids: [1, 2] };
    // Taxes are read line by line, so the answer depends on the id: tax 10 has a name, while tax
    // 11 gets no answer and its read fails.
    server.answers = {
      'account.invoice.line read': [
        { id: 1, invoice_line_tax_ids: [10] },
        { id: 2, invoice_line_tax_ids: [11] },
      ],
      'account.tax read': ({ args: [[tax]] }: { args: [number[]] }) =>
        tax === 10 ? [{ id: 10, display_name: 'IVA 12%' }] : undefined,
    };
    const { order_line } = await crm.getInvoiceTaxesIds(await crm.getInvoiceIds(invoice));
    // The failed read leaves an empty list on its own line and does not disturb the other.
    expect(order_line.map(({ ids }) => ids?.invoice_line_tax_ids)).toEqual([[{ id: 10, display_name: 'IVA 12%' }], []]);

    // Without this answer the read of the lines fails. Unlike a failed tax, that must reach the
    // caller, as an error with a title.
    delete server.answers['account.invoice.line read'];
    await expect(crm.getInvoiceIds(invoice)).rejects.toMatchObject({ title: expect.any(String) });
  });
});
