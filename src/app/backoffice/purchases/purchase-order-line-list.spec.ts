/*
 * Checks that a tap shortly after the line form closes doesn't delete the line that appears under
 * the finger. It drives the list component directly with a simulated clock and reads the outcome
 * from the `LineChanges` object that both share.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { LoadingService } from '../../core/dialogs/loading-service';
import { FakeServer } from '../../core/server/fake-server';
import { LineChanges } from '../common/orders/line-changes';
import { getNewLine, PurchaseLine } from './purchase-line';
import { PurchaseOrderLineList } from './purchase-order-line-list';

it('deletes no line by the second tap on the button that has saved another one', () => {
  const now = vi.spyOn(performance, 'now');
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DeviceHttp, useValue: new FakeServer() },
      { provide: LoadingService, useValue: {} },
    ],
  });
  const { componentRef, componentInstance: list } = TestBed.createComponent(PurchaseOrderLineList);
  const changes = new LineChanges<PurchaseLine>();
  componentRef.setInput('data', {});
  componentRef.setInput('order_lines', changes);
  // New lines get negative ids here. `map` also passes an index, which `getNewLine` ignores.
  const [hotel, taxi] = [-1, -2].map(getNewLine);
  changes.save({ ...hotel, name: 'Hotel' }, hotel);
  // Opens the form first, because closing it saves against the line held in `productEdit`.
  list.onClick_Form(taxi);
  now.mockReturnValue(1000);
  list['onClick_EditProduct']({ ...taxi, name: 'Taxi' });
  // The form closes at 1000. The tap 200 ms later is ignored and leaves both lines; the one after
  // 700 ms deletes Hotel.
  const left = [1200, 1700].map((time) => {
    now.mockReturnValue(time);
    list.onClickDelete(hotel);
    return changes.applyTo([]).map(({ name }) => name);
  });
  expect(left).toEqual([['Hotel', 'Taxi'], ['Taxi']]);
  now.mockRestore();
});
