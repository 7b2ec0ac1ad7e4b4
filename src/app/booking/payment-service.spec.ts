/*
 * Runs one payment against a fake server and checks which fields of the acquirer's form reach the
 * feedback address.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../core/device/http';
import { FakeServer } from '../core/server/fake-server';
import { PaymentService } from './payment-service';

it("sends what the acquirer's form would send, and nothing for what it lacks", async () => {
  const server = new FakeServer();
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
  // The input outside the form is ignored, and of two references the first, S7, counts. `FormData`
  // leaves out the disabled currency and the button, and `acquirer` is not among the names that
  // the service picks.
  server.answers = {
    '/shop/payment/transaction/7': `
      <input name="reference" value="outside"><form>
        <input name="reference" value="S7"><input name="reference" value="S8">
        <input name="amount" value="12.5"><input name="currency" value="USD" disabled>
        <input name="acquirer" value="7"><button name="csrf_token" value="no">Pay</button>
      </form>`,
    '/app/payment/transfer/feedback': true,
    '/app/shop/payment/validate': true,
    '/app/shop/confirmation': { order: [{ amount_total: 12.5 }] },
  };
  await TestBed.inject(PaymentService).pay(3, 7);
  expect(server.sentTo('/app/payment/transfer/feedback')).toEqual([{ reference: 'S7', amount: '12.5' }]);
});
