import { Values } from '../demo/orm/types';
import { staySignedIn } from './stay-signed-in';
import { closeAlert, expect, followLink, press, test } from './walk';

// Unlike the app, the bench build can open any page by its URL.
test.use({ app: 'dist/bench' });

type View = [path: string, model: string, id: number];

const sale: View = ['sales/order-view', 'sale.order', 49];
const quotation: View = ['sales/quotation-view', 'sale.order', 50];
const purchase: View = ['purchases/order-view', 'purchase.order', 1];
const invoice: View = ['sales/invoice-view', 'account.invoice', 1];
const bill: View = ['purchases/invoice-view', 'account.invoice', 201];
const payment: View = ['sales/payment-view', 'account.payment', 1];
const transaction: View = ['sales/payment-transaction-view', 'payment.transaction', 1];
const entry: View = ['accounting/entries-view', 'account.move', 1];
const reservation: View = ['sales/reservation-view', 'travel.tour.reservation', 1];
const opportunity: View = ['sales/opportunity-view', 'crm.lead', 24];
const lead: View = ['sales/lead-view', 'crm.lead', 102];

const uninvoiced = { state: 'sale', invoice_status: 'to invoice' };
const anotherRoom = { reservation_accommodation_ids: [[0, false, { name: 'Triple' }]] };

const cases: [view: View, button: string, seen: Values, meanwhile: Values][] = [
  [sale, 'Confirmar Venta', { state: 'draft' }, { state: 'cancel' }],
  [sale, 'Confirmar Venta', { state: 'draft' }, { amount_handling_fee: 40 }],
  [sale, 'CANCELAR', { state: 'draft' }, { state: 'sale' }],
  [sale, 'Bloquear', { state: 'sale' }, { state: 'cancel' }],
  [sale, 'Generar compra', { state: 'sale' }, { state: 'cancel' }],
  [sale, 'Crear Factura', uninvoiced, { invoice_status: 'invoiced' }],
  [sale, 'Cambiarlo a Solicitud', { state: 'cancel' }, { state: 'sale' }],
  [quotation, 'Crear Factura', uninvoiced, { invoice_status: 'invoiced' }],
  [purchase, 'Confirmar Pedido', { state: 'draft' }, { state: 'cancel' }],
  [purchase, 'Confirmar Pedido', { state: 'draft' }, { order_line: [[0, false, { price_unit: 500 }]] }],
  [purchase, 'Cancelar', { state: 'draft' }, { state: 'purchase' }],
  [purchase, 'Bloquear', { state: 'purchase' }, { state: 'cancel' }],
  [purchase, 'Desbloquear', { state: 'done' }, { state: 'cancel' }],
  [invoice, 'Validar', { state: 'draft' }, { state: 'cancel' }],
  [invoice, 'Validar', { state: 'draft' }, { amount_total: 5000 }],
  [bill, 'Cancelar factura', { state: 'draft' }, { state: 'open' }],
  [payment, 'Confirmar', { state: 'draft' }, { state: 'posted' }],
  [payment, 'Confirmar', { state: 'draft' }, { amount: 5000 }],
  [payment, 'Confirmar', { state: 'draft' }, { partner_id: 957 }],
  [payment, 'Cancelar', { state: 'posted' }, { state: 'reconciled' }],
  [transaction, 'Anular transacción', { state: 'authorized' }, { state: 'done' }],
  [entry, 'Cancelar asiento', { state: 'posted' }, { state: 'draft' }],
  [reservation, 'Coordinado con proveedor', { state: 'pre-reserved' }, { state: 'cancel' }],
  [reservation, 'Coordinado con proveedor', { state: 'pre-reserved' }, { req_date: '2030-05-20 15:00:00' }],
  [reservation, 'Coordinado con proveedor', { state: 'pre-reserved' }, anotherRoom],
  [opportunity, 'Marcar como Ganada', { stage_id: 4 }, { stage_id: 2 }],
  [opportunity, 'Marcar como Perdida', { stage_id: 4 }, { stage_id: 5 }],
  [opportunity, 'Cambiar Etapa', { stage_id: 4 }, { active: false }],
  [lead, 'Convertir en oportunidad', { type: 'lead' }, { type: 'opportunity' }],
];

test('no button changes a record that somebody else has changed since it was shown', async ({ page, demo }) => {
  const alert = page.locator('ion-alert');
  await staySignedIn(page, 'gerente');
  await page.goto('/app/home');
  for (const [[path, model, id], button, seen, meanwhile] of cases) {
    await test.step(`${path}: ${button}`, async () => {
      demo.db.model(model).write([id], seen);
      await followLink(page, `/app/${path}/${id}`);
      await press(page, button);
      // The record changes while the last question is open.
      if (button === 'Marcar como Perdida') await alert.getByRole('button', { name: 'OK' }).click();
      if (button === 'Cambiar Etapa') await alert.getByRole('radio', { name: 'Ganada' }).click();
      if (button === 'Coordinado con proveedor') await alert.getByRole('textbox').first().fill('HX0045B');
      await expect(alert).toContainText(button === 'Marcar como Perdida' ? 'Motivo' : button);
      demo.db.model(model).write([id], meanwhile);
      demo.requests.length = 0;
      await alert.locator('.alert-button-role-confirm').click();
      await closeAlert(page, 'Alguien ha cambiado este registro entretanto. No se ha hecho nada.');
      const methods = demo.requests.map(({ params }) => String(params['method']));
      expect(methods.filter((method) => /^(action|button|budget|post|cancel|create|write)/.test(method))).toEqual([]);
      await followLink(page, '/app/home');
      await expect(page.locator('app-home:not(.ion-page-hidden)')).toBeVisible();
    });
  }
});

test('after an edit, the buttons of a payment wait for the new amount', async ({ page, demo }) => {
  const [path, model, id] = payment;
  await staySignedIn(page, 'gerente');
  demo.db.model(model).write([id], { state: 'draft' });
  await page.goto(`/app/${path}/${id}`);
  const confirm = page.locator('app-payment-view').getByRole('button', { name: 'Confirmar', includeHidden: true });
  await expect(confirm).toBeEnabled();
  await press(page, 'Editar');
  await page.getByLabel('A pagar').fill('777');
  const late = demo.faults.next(({ args }) => String(args).includes('payment_date'), { hold: true });
  await press(page.locator('app-payment-edit'), 'GUARDAR');
  await expect(page.locator('app-payment-edit')).toHaveCount(0);
  await expect(confirm).toBeDisabled();
  late.release();
  await confirm.click();
  await press(page.locator('ion-alert'), 'OK');
  await expect
    .poll(() => demo.db.model(model).read([id], ['state', 'amount']))
    .toMatchObject([{ amount: 777, state: 'posted' }]);
});
