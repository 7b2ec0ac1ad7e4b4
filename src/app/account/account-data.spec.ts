/*
 * Tests the account's data services against a fake server, with the real code between service and
 * device calls. `start` builds the service under test from a table of answers, and each test then
 * checks what the service returns, what it sent or where it navigated. The spies for navigation
 * and errors are shared by all tests, so their calls are cleared before each one.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../core/device/http';
import { LoadingService } from '../core/dialogs/loading-service';
import { FakeServer } from '../core/server/fake-server';
import { InvoiceDataService } from './invoice-data-service';
import { MyAccountDataService } from './my-account-data-service';
import { SaleDataService } from './sale-data-service';

const navigateForward = vi.fn();
const showError = vi.fn();

/**
 * Keys of `answers` are either a model with its method, such as 'sale.order.line read', or a
 * request path.
 */
function start<T>(service: new () => T, answers: Record<string, unknown>): { server: FakeServer; service: T } {
  const server = Object.assign(new FakeServer(), { answers });
  // `during` is the real method, but runs with this object as `this`, so the errors it shows reach
  // the spy.
  const loading = { show: vi.fn(), hide: vi.fn(), showError, during: LoadingService.prototype.during };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DeviceHttp, useValue: server },
      { provide: NavController, useValue: { navigateForward } },
      { provide: LoadingService, useValue: loading },
    ],
  });
  return { server, service: TestBed.inject(service) };
}

beforeEach(() => vi.clearAllMocks());

const taxes = 'account.tax name_get';
const transactions = '/web/dataset/search_read';

it.each([
  ['completes an order with its lines, transaction and acquirer', { records: [{ id: 4, state: 'done' }] }, true],
  ['returns null when a related record can not be read', undefined, false],
])('%s', async (_, found, isWhole) => {
  const { service } = start(SaleDataService, {
    'sale.order.line read': [{ id: 1, tax_id: [7] }],
    [transactions]: found,
    'payment.acquirer read': [{ id: 2, done_msg: 'Gracias' }],
    [taxes]: [[7, 'IVA']],
  });
  const order = { name: 'S1', order_line: [1], payment_acquirer_id: [2, 'Tarjeta'] as [number, string] };
  const answer = await service.getSalesIds(order);
  // `toBe` demands the same object: the service completes the order in place and doesn't return a
  // copy.
  expect(answer).toBe(isWhole ? order : null);
  if (!isWhole) return;
  // Retried until it holds, because the taxes may be filled in after the answer has resolved.
  await vi.waitFor(() => expect(answer!.ids!.orderLines).toEqual([{ id: 1, tax_id: [[7, 'IVA']] }]));
  expect(answer!.ids).toMatchObject({ transaction: { state: 'done' }, acquirer: { done_msg: 'Gracias' } });
  expect(service.getSalesIds()).toBe(null);
});

it('adds lines and taxes to an invoice, and leaves out a selection list that can not be read', async () => {
  const { service } = start(InvoiceDataService, {
    'account.invoice.line read': [{ id: 1, invoice_line_tax_ids: [7] }],
    'account.tax read': [{ id: 7, display_name: 'IVA' }],
    'res.partner name_search': [[9, 'Ana']],
    'crm.team name_search': [[1, 'Ventas']],
  });
  // The order matters: the taxes are read for the lines that this first call stores in `ids`.
  const invoice = await service.getInvoiceIds({ invoice_line_ids: [1] });
  await service.getInvoiceTaxesIds(invoice!);
  expect(invoice!.ids!.orderLines![0].ids).toEqual({ invoice_line_tax_ids: [{ id: 7, display_name: 'IVA' }] });
  expect(await service.getSalesListIds()).not.toHaveProperty('user');
});

it('opens a document of the user, and shows an error for an order that the server does not return', async () => {
  const { server, service } = start(MyAccountDataService, {
    '/app/my/details': '{"id":5}',
    '/app/user/procedures': { items: false },
  });
  await service.onQuoteDirectSelected('sale.order', 5, ['name'], '/app/sales/order-view/5');
  expect(server.sentTo('/app/my/details')).toEqual([{ model: 'sale.order', id: 5, fields: '["name"]' }]);
  expect(navigateForward.mock.calls).toEqual([['/app/sales/order-view/5', { state: { sale: { id: 5 } } }]]);

  // With `items: false` there is no order to open. The navigation count of 1 is still that of the
  // document above.
  await service.onProcedureSelected(6, [6]);
  expect(navigateForward).toHaveBeenCalledTimes(1);
  expect(showError).toHaveBeenCalledTimes(1);
});
