import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { MessageList } from './message-list';

it.each([
  ['when the day changes', () => vi.advanceTimersByTimeAsync(60_000)],
  [
    'when the app becomes visible on the next day',
    () => {
      vi.setSystemTime('2024-05-02T08:00:00');
      document.dispatchEvent(new Event('visibilitychange'));
    },
  ],
])('updates the headings of the days %s', async (_, wait) => {
  vi.useFakeTimers({ now: new Date('2024-05-01T23:59:30') });
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const list = TestBed.createComponent(MessageList);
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
