/*
 * Checks office work from end to end: leads, messages, meetings, deletions and payments. Requests
 * go over HTTP to a demo server started for each test, while demo.db reaches the same data
 * directly, without the checks of rights, to prepare or look up records. The helpers share the
 * variable session, so signIn changes who makes all later calls.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ask } from '../ask';
import { Domain, Values } from '../orm/types';
import { startDemo } from '../start-demo';

let demo: Awaited<ReturnType<typeof startDemo>>;
let session: string;

/**
 * The demo logins serve as their own passwords.
 */
const signIn = async (login: string) => {
  const { result } = await ask(demo.address, '/web/session/app/authenticate', { login, password: login });
  session = result.session_id;
};

beforeEach(async () => {
  // Port 0 lets the system choose a free port. A new server for each test keeps the changes of one
  // from reaching the next.
  demo = await startDemo({ port: 0 });
  await signIn('gerente');
});
afterEach(() => demo.close());

const call = async (model: string, method: string, args: unknown[], context: Values = {}) => {
  const { result, error } = await ask(
    demo.address,
    '/web/dataset/call_kw',
    { model, method, args, kwargs: { context } },
    session,
  );
  // A refusal comes back as the name of its exception, so it can be compared like a result.
  return error?.data.exception_type ?? result;
};

/**
 * Returns the whole reply, with the error if there is one. The context is the second argument,
 * where the button route looks for it.
 */
const press = (model: string, method: string, id: number, context: Values) =>
  ask(demo.address, '/web/dataset/call_button', { model, method, args: [[id], context] }, session);

test('a lead becomes an opportunity and leaves the list of leads', async () => {
  const find = async (type: Domain) => {
    const domain = [['agency_id.agency_user_ids', 'in', 7], ...type];
    const page = { model: 'crm.lead', domain, fields: ['id'], sort: '', offset: 0, limit: 15 };
    // The length counts all matches, so it can be 42 although the page holds 15.
    return (await ask(demo.address, '/web/dataset/search_read', page, session)).result.length;
  };
  const count = async () => [
    await find(['|', ['type', '=', 'lead'], ['type', '=', false]]),
    await find([['type', '=', 'opportunity']]),
  ];
  expect(await count()).toEqual([42, 18]);

  const wizard = 'crm.lead2opportunity.partner';
  const context = { active_id: 101, active_ids: [101], active_model: 'crm.lead' };
  const defaults = await call(wizard, 'default_get', [['name', 'opportunity_ids', 'partner_id', 'team_id']], context);
  // The field opportunity_ids was asked for too, but has no initial value and is therefore absent.
  expect(defaults).toEqual({ name: 'convert', partner_id: 952, team_id: 2 });
  const id = await call(wizard, 'create', [{ ...defaults, opportunity_ids: [[6, false, []]] }], context);
  // Creating the wizard converts nothing yet. Only its button moves one record from the leads to
  // the opportunities.
  expect(await count()).toEqual([42, 18]);
  await press(wizard, 'action_apply', id, context);
  expect(await count()).toEqual([41, 19]);

  await signIn('cliente');
  expect(await call('crm.lead', 'read', [[101]])).toBe('access_error');
});

test('a message sent from a record appears first in its discussion', async () => {
  const context = { default_model: 'crm.lead', default_res_id: 31 };
  const defaults = await call('mail.compose.message', 'default_get', [['subject', 'res_id', 'model']], context);
  // The record and its model come from the context, and the subject is derived from the lead.
  expect(defaults).toEqual({ subject: 'Re: Aniversario de la bodega en Cartagena', res_id: 31, model: 'crm.lead' });

  const values = { ...defaults, body: 'Hasta el lunes', partner_ids: [956] };
  const id = await call('mail.compose.message', 'create', [values], context);
  await press('mail.compose.message', 'send_mail_action', id, context);
  const [{ message_ids }] = await call('crm.lead', 'read', [[31], ['message_ids']]);
  const messages = await call('mail.message', 'message_format', [message_ids]);
  expect(messages).toHaveLength(5);
  const author = { author_id: [10, 'Valeria Montes'], author_avatar: expect.any(String) };
  // The newest message comes first, and its plain text has become a paragraph.
  expect(messages[0]).toMatchObject({ ...author, body: '<p>Hasta el lunes</p>' });
});

test('customers and staff write to each other about a reservation, and customers see nothing else', async () => {
  const [model, wizard] = ['travel.tour.reservation', 'mail.compose.message'];
  // Finds one reservation of customer 9 and one of somebody else.
  const [[own], [other]] = ['=', '!='].map((sign) => demo.db.model(model).search([['customer_id', sign, 9]]));
  const draft = (res_id: number, body: string, recipients: number[]) =>
    call(wizard, 'create', [{ model, res_id, body, subject: 'Cuna', partner_ids: [[6, false, recipients]] }]);
  const send = async (id: number) =>
    (await press(wizard, 'send_mail_action', id, {})).error?.data.exception_type ?? 'sent';
  const write = async (...message: Parameters<typeof draft>) => send(await draft(...message));
  const read = async (id: number) => {
    // The ids are read directly, so the list contains hidden messages too. The request that
    // follows shows which of them the signed-in user gets.
    const [{ message_ids }] = demo.db.model(model).read([id], ['message_ids']);
    const messages: { body: string }[] = await call('mail.message', 'message_format', [message_ids]);
    return messages.map(({ body }) => body.replace(/<.*?>/g, ''));
  };

  // This message belongs to the customer's own reservation, yet must not appear in what the
  // customer reads below.
  demo.db.model('mail.message').create({ model, res_id: own, author_id: 10, body: 'Es amable', subtype_id: 2 });
  expect([await write(own, 'Hay cuna', [9]), await write(other, 'Hay sitio', [952])]).toEqual(['sent', 'sent']);
  // Stays a draft of the manager, to see whether the customer can read or send it.
  const unsent = await draft(own, 'Se enfada', []);

  await signIn('cliente');
  expect([await read(own), await read(other)]).toEqual([['Hay cuna'], []]);
  expect(await write(own, 'Gracias', [10])).toBe('sent');
  // In turn: a foreign reservation, a recipient who is not allowed, a message about a lead, and
  // the list of followers.
  const refused = [
    await write(other, 'Hola', [10]),
    await write(own, 'Hola', [952]),
    await call(wizard, 'default_get', [['subject']], { default_model: 'crm.lead', default_res_id: 31 }),
    await call('mail.followers', 'search_read', [[]]),
  ];
  // Comparing whole lists shows in a failure which of the attempts was let through.
  expect(refused).toEqual(refused.map(() => 'access_error'));
  expect(await call(wizard, 'read', [[unsent]])).toEqual([]);
  await send(unsent);
  // The field comes back empty for the customer although the discussion has messages. They are
  // available through message_format only.
  expect(await call(model, 'read', [[own], [{ message_ids: ['body'] }]])).toEqual([{ id: own, message_ids: [] }]);
  const { records } = (await ask(demo.address, '/web/dataset/search_read', { model: 'res.partner' }, session)).result;
  // Without a domain the customer still gets a narrowed list of partners, with the manager but not
  // the contact of another customer.
  expect(records).toContainEqual(expect.objectContaining({ name: 'Valeria Montes' }));
  expect(records).not.toContainEqual(expect.objectContaining({ name: 'Aurora Melgar' }));

  // She follows the reservation now.
  await signIn('gerente');
  // No recipient is named, so the message reaches the customer only as a follower.
  await write(own, 'De nada', []);
  await signIn('cliente');
  expect(await read(own)).toEqual(['De nada', 'Gracias', 'Hay cuna']);
});

test('a meeting with times drops its all-day dates, and its attendees follow its partners', async () => {
  const fields = ['opportunity_id', 'start', 'stop_date', 'attendee_ids'];
  // The hour lacks its leading zero on purpose, and is expected back as 09:05:00.
  const times = { start: '2026-05-14 9:05:00', stop_date: '2026-05-14 10:05:00' };
  const id = await call('calendar.event', 'create', [{ ...times, partner_ids: [[6, false, [957, 952]]] }], {
    default_opportunity_id: 31,
  });
  // The new list replaces the old one, so partner 957 goes and one attendee remains.
  await call('calendar.event', 'write', [[id], { partner_ids: [[6, false, [952]]] }]);

  const [{ attendee_ids, ...meeting }] = await call('calendar.event', 'read', [[id], fields]);
  expect(meeting).toMatchObject({
    opportunity_id: [31, expect.any(String)],
    start: '2026-05-14 09:05:00',
    stop_date: false,
  });
  const guests = await call('calendar.attendee', 'read', [attendee_ids, ['email']]);
  expect(guests).toEqual([{ id: attendee_ids[0], email: 'aurora.melgar@almendros.example' }]);
});

// Each value has a form that the fields do not take, such as a pair in place of an id or a decimal
// comma. The last two concern the commands for order lines.
test.each<[model: string, values: Values]>([
  ['crm.lead', { user_id: [12, 'Carmen Ibarra'] }],
  ['crm.lead', { planned_revenue: '12,5' }],
  ['crm.lead', { priority: '4' }],
  ['calendar.event', { start: '2026-01-01T10:00:00.000Z' }],
  ['sale.order', { order_line: [1, [1, 1, { discount: 5 }]] }],
  ['sale.order', { order_line: [[1, 1, { discount: '5,5' }]] }],
])('like Odoo, refuses to write %s %j', async (model, values) => {
  // Any record will do, since the values are refused before something is written.
  const [id] = demo.db.model(model).search();
  expect(await call(model, 'write', [[id], values])).toBe('internal_error');
});

test('like Odoo, ignores plain ids in a list, and the time in a date', async () => {
  const lead = { id: 101, tag_ids: [3], date_deadline: '2026-01-01' };
  // Sets the tags to [3] first, so that the plain ids [1, 2] sent next can be seen to change
  // nothing.
  demo.db.model('crm.lead').write([101], { tag_ids: [[6, 0, [3]]] });
  const values = { tag_ids: [1, 2], date_deadline: '2026-01-01T10:00:00.000Z' };
  expect(await call('crm.lead', 'write', [[101], values])).toBe(true);
  expect(await call('crm.lead', 'read', [[101], Object.keys(values)])).toEqual([lead]);
});

test('a deleted record can be deleted again, but not be written', async () => {
  // Hides the imported ask within this test and works on tag 8 throughout.
  const ask = async (method: string, ...more: unknown[]) => call('crm.lead.tag', method, [[8], ...more]);
  expect([await ask('unlink'), await ask('unlink'), await ask('read')]).toEqual([true, true, []]);
  expect(await ask('write', { name: 'Playa' })).toBe('missing_error');
  // The command 2 deletes an order line, and here the line does not exist.
  expect(await call('purchase.order', 'write', [[1], { order_line: [[2, 9999, false]] }])).toBe('missing_error');
});

test('a day of a recurrent meeting leaves it when its times are sent or when it is deleted', async () => {
  // Sorting by start keeps the days in a known order, on which the indexes below rely.
  const find = async (field = 'opportunity_id', value = 24) => {
    const page = { model: 'calendar.event', domain: [[field, '=', value]], fields: ['name'], sort: 'start' };
    return (await ask(demo.address, '/web/dataset/search_read', page, session)).result.records as Values[];
  };
  const write = (id: unknown, values: Values) => call('calendar.event', 'write', [[id], values]);
  const ids = (await find()).map(({ id }) => id);
  // A day has no record of its own. Its id is a text made of the id of the meeting, 101, and 14
  // digits.
  expect(ids).toEqual(Array(4).fill(expect.stringMatching(/^101-\d{14}$/)));
  // Without times, a change sent for one day applies to the whole series.
  expect(await write(ids[0], { name: 'Repaso', alarm_ids: [[6, false, [1]]] })).toBe(true);
  const days = ids.map((id) => ({ id, name: 'Repaso' }));
  expect(await find()).toEqual(days);

  // Sending the start is enough to detach the day, even though its value is unchanged.
  const [{ start }] = await call('calendar.event', 'read', [[ids[1]], ['start']]);
  expect(await write(ids[1], { name: 'Despedida', start })).toBe(true);
  expect(await call('calendar.event', 'unlink', [[ids[2]]])).toBe(true);
  const own = { id: expect.any(Number), name: 'Despedida' };
  // The second day is now a record with a numeric id, the third is gone, and the other two still
  // belong to the series.
  expect(await find()).toEqual([days[0], own, days[3]]);
  expect(await find('id', 101)).toEqual([days[0], days[3]]);
  const [{ id }] = await find('recurrent_id', 101);
  // The detached meeting does not take over the reminder that the series got above.
  expect(await call('calendar.event', 'read', [[id], ['alarm_ids']])).toEqual([{ id, alarm_ids: [] }]);
  // The old text ids of the detached and the deleted day can still be read, with the name of the
  // series.
  expect(await call('calendar.event', 'read', [[ids[1], ids[2]], ['name']])).toEqual([days[1], days[2]]);

  // Deleting the series leaves the detached meeting. A day of the deleted series can no longer be
  // written.
  await call('calendar.event', 'unlink', [[101]]);
  expect(await find()).toEqual([own]);
  expect(await write(ids[0], { name: 'Repaso' })).toBe('internal_error');
});

test('an invoice is paid once, and with it the reservations of its order', async () => {
  const invoices = demo.db.model('account.invoice');
  const { residual, id } = invoices.searchRead([
    ['type', '=', 'out_invoice'],
    ['state', '=', 'open'],
  ])[0];
  const reservations = demo.db.model('travel.tour.reservation');
  // Clears the mark on all reservations, so that those found later were marked by this payment.
  reservations.write(reservations.search(), { paid_customer: false });
  const origin = 'S00049';
  // The origin ties the invoice to the order whose reservations should be marked.
  invoices.write([id], { origin });
  const context = { active_model: 'account.invoice', active_id: id, default_invoice_ids: [[4, id, null]] };
  // Gives the error message, undefined on success, and the state of the payment afterwards.
  const pay = async () => {
    const payment = await call('account.payment', 'create', [{ amount: residual, payment_method_id: 2 }], context);
    const { error } = await press('account.payment', 'post', payment, context);
    return [error?.data.message, (await call('account.payment', 'read', [[payment], ['state']]))[0].state];
  };
  expect(await pay()).toEqual([undefined, 'posted']);
  const paid = reservations.searchRead([['paid_customer', '=', true]], ['sale_order_name']);
  expect(paid.map(({ sale_order_name }) => sale_order_name)).toEqual([origin, origin]);
  // The invoice is no longer open, so the second payment is created but remains a draft.
  expect(await pay()).toEqual([expect.stringContaining('no está abierta'), 'draft']);
});
