/*
 * Renders a list with one message and checks that its heading turns from today to yesterday, once
 * by the minute timer and once by the visibility event alone.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { MessageList } from './message-list';

it.each([
  ['when the day changes', () => vi.advanceTimersByTimeAsync(60_000)],
  [
    'when the app becomes visible on the next day',
    () => {
      // Moving the clock does not fire the timer, so only the event below can update the list.
      vi.setSystemTime('2026-03-09T08:00:00');
      document.dispatchEvent(new Event('visibilitychange'));
    },
  ],
])('updates the headings of the days %s', async (_, wait) => {
  // In Cuba, 8 March 2026 begins at one o'clock, when the clocks go forward.
  vi.stubEnv('TZ', 'America/Havana');
  // A minute later it is 00:00:30 on 9 March. That midnight is just 23 hours after the start of 8
  // March, which would count as zero full days; from noon it is 35 hours, so one day.
  vi.useFakeTimers({ now: new Date('2026-03-08T23:59:30') });
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const list = TestBed.createComponent(MessageList);
  // The server format: UTC, with a space and without a zone.
  const date = new Date().toISOString().slice(0, 19).replace('T', ' ');
  list.componentRef.setInput('messages', [{ id: 1, body: 'Hola', author_id: false, date }]);
  const heading = () => {
    list.detectChanges();
    return (list.nativeElement as HTMLElement).querySelector('h2')?.textContent;
  };
  expect(heading()).toBe('COMUN_DATE_TODAY');
  await wait();
  expect(heading()).toBe('COMUN_DATE_YESTERDAY');
});
