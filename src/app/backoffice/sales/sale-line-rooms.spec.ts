/*
 * Renders the table of rooms and taps its first bin at chosen times. The test plays the parent
 * component: it applies each emitted change to the current value and hands the result back as
 * input. That makes the next room move up under the same bin, as it does for a user who taps too
 * often.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { SaleLineRooms } from './sale-line-rooms';

it('removes one room by a triple tap on its bin, and the next one half a second later', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(SaleLineRooms);
  const rooms = fixture.componentInstance;
  const table: HTMLElement = fixture.nativeElement;
  const names = () => [...table.querySelectorAll('th[scope=row]')].map((name) => name.textContent);
  const tap = async (time: number) => {
    // Each tap looks for the first button anew, and waiting until the fixture is stable lets the
    // table show the previous removal first.
    const click = new MouseEvent('click', { bubbles: true });
    // The time counts, however long this machine takes between two taps.
    Object.defineProperty(click, 'timeStamp', { value: time });
    table.querySelector('button')!.dispatchEvent(click);
    await fixture.whenStable();
  };
  const room = (name: string, kind: number) => [0, 0, { name, accommodation_id: [kind, ''] }];
  // The leading [5] has no name and gets no row, so the positions of the rooms start at 1.
  const value = [[5], room('Single', 1), room('Double 1', 2), room('Double 2', 2)];
  fixture.componentRef.setInput('value', value);
  rooms.changed.subscribe((change) => fixture.componentRef.setInput('value', change(rooms.value() as never)));
  await fixture.whenStable();

  // `performance.now()` and the time stamps of events share one clock. The distance of a minute
  // keeps these taps apart from anything that happened during the setup.
  const start = performance.now() + 60_000;
  for (const time of [0, 300, 600]) await tap(start + time);
  // The taps after 300 and 600 ms hit the bin of 'Double 1' but are ignored.
  expect(names()).toEqual(['Double 1', 'Double 2']);
  await tap(start + 1100);
  expect(names()).toEqual(['Double 2']);
});
