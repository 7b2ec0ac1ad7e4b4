/*
 * Runs PaymentService against a FakeServer whose `answers` are keyed by route, and checks what is
 * sent to the server and how a payment ends. `pay` reads the cart twice before it sends anything,
 * so the cart in `answers` has to hold the same order that the test pays for.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { FakeServer } from '../../core/server/fake-server';
import { CartOrder } from './onepage-data-service';
import { PaymentService } from './payment-service';

/**
 * Compared by content: without order lines it comes to `[3,12.5,null,null,null]`, for the cart's
 * copy as well.
 */
const order = { id: 3, amount_total: 12.5 } as CartOrder;
let server: FakeServer;

beforeEach(() => {
  // The sent order is stored on the phone, and a payment left open by one test would still be open
  // in the next.
  localStorage.clear();
  server = new FakeServer();
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
});

it("sends what the acquirer's form would send, and nothing for what it lacks", async () => {
  server.answers = {
    '/shop/payment/transaction/7': `
      <input name="reference" value="outside"><form>
        <input name="reference" value="S7"><input name="reference" value="S8">
        <input name="amount" value="12.5"><input name="currency" value="USD" disabled>
        <input name="acquirer" value="7"><button name="csrf_token" value="no">Pay</button>
      </form>`,
    '/app/shop/payment': { website_sale_order: [order] },
    '/app/payment/transfer/feedback': true,
    '/app/shop/payment/validate': true,
    '/app/shop/confirmation': { order: [{ amount_total: 12.5 }] },
  };
  await TestBed.inject(PaymentService).pay(order, 7);
  // The first `reference` inside the form wins, so S7 and neither S8 nor `outside`. A disabled
  // input and an unpressed button are not form data, and `acquirer` is not among the names that
  // are passed on.
  expect(server.sentTo('/app/payment/transfer/feedback')).toEqual([{ reference: 'S7', amount: '12.5' }]);
});

it('thanks for no other order than the one that was paid for', async () => {
  server.answers = {
    '/shop/payment/transaction/7': '<form><input name="reference" value="S7"></form>',
    '/app/shop/payment': { website_sale_order: [order] },
    '/app/payment/transfer/feedback': true,
    '/app/shop/payment/validate': false,
    '/app/shop/confirmation': { order: [{ id: 2, amount_total: 99 }] },
  };
  // Order 2 is confirmed instead of 3, so `confirm` throws. The rejection is a plain string, here
  // the bare translation key, since no texts are loaded and the error carries no server message to
  // append.
  await expect(TestBed.inject(PaymentService).pay(order, 7)).rejects.toBe('ONEPAGE_PAYMENT_UNSURE');
});

it('takes over what an earlier version has kept of a payment', () => {
  localStorage.setItem('user_context', '{"uid":7}');
  localStorage.setItem('objectsentorder', '{"id":3,"uid":7,"isOpen":true}');
  localStorage.setItem('objectordernote', '"Llegamos tarde"');
  const payments = TestBed.inject(PaymentService);
  expect([payments.begin(order).note, payments.isOpen]).toEqual(['Llegamos tarde', true]);
});
