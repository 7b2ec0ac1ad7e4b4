/*
 * Checks the pipe by calling it directly and by rendering it in a component. The clock stands
 * still at 10:00 UTC on 2 May 2024, so that relative texts have fixed answers.
 */
import { ChangeDetectionStrategy, ChangeDetectorRef, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { setDateLanguage } from '../../core/language/dates';
import { DateMultiFormatPipe } from './date-multi-format-pipe';

/**
 * Its value and format never change, so a new text can only come from the pipe running again.
 */
@Component({
  template: `{{ '2024-01-05' | dateMultiFormat: 'dddd, DD MMM' }}`,
  imports: [DateMultiFormatPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Sample {}

describe('DateMultiFormatPipe', () => {
  const pipe = new DateMultiFormatPipe();

  // Fakes only `Date`; timers run as usual.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-05-02T10:00:00Z') }));
  // The language outlives a test, so it is put back for the next one.
  afterEach(() => setDateLanguage('en'));

  // For "minidate", 23:30 UTC on 1 May is 1:30 on 2 May in Madrid, the current day, so the time is
  // shown. A day later it is 3 May there, and the date is shown.
  it.each([
    // UTC-5: a time in UTC, a local time, and a date that no time zone shifts.
    ['America/Bogota', '2024-01-05 10:00:00', 'DD/MM/YY HH:mm:ss.SS', true, '05/01/24 10:00:00.00'],
    ['America/Bogota', '2024-01-05 03:00:00', 'DD/MM/YY HH:mm:ss', false, '04/01/24 22:00:00'],
    ['America/Bogota', '2024-01-05', 'dddd, DD MMMM', false, 'Friday, 05 January'],
    // A date without a time shows none.
    ['America/Bogota', '2024-01-05', 'DD/MM/YY HH:mm:ss', true, '05/01/24'],
    ['America/Bogota', '2024-01-05', 'dddd, DD MMMM YYYY - H:mm', false, 'Friday, 05 January 2024'],
    // UTC+2: at 23:30 UTC, the next day has already started.
    ['Europe/Madrid', '2024-05-01 23:30:00', 'minidate', false, '1:30 AM'],
    ['Europe/Madrid', '2024-05-02 23:30:00', 'minidate', false, '03 May'],
    ['Europe/Madrid', '2024-05-02 08:00:00', 'fromNow', false, '2 hours ago'],
    // The phone's clock may be slow.
    ['Europe/Madrid', '2024-05-02 10:00:09', 'fromNow', false, 'a few seconds ago'],
  ])('in %s, formats %s as "%s" (in UTC: %s): %s', (zone, value, format, utc, text) => {
    // Must come before the call, which converts to the zone set at that moment.
    vi.stubEnv('TZ', zone);
    expect(pipe.transform(value, format, utc)).toBe(text);
  });

  it('updates visible dates when the language of the app changes', () => {
    const page = TestBed.createComponent(Sample);
    page.detectChanges();
    setDateLanguage('es');
    // Without this mark, `detectChanges` would skip the OnPush view and leave the English text.
    page.componentRef.injector.get(ChangeDetectorRef).markForCheck();
    page.detectChanges();
    expect(page.nativeElement.textContent).toBe('viernes, 05 ene');
    expect(pipe.transform('2024-05-02 08:00:00', 'fromNow')).toBe('hace 2 horas');
  });

  it('shows "--" for an empty value in every format', () => {
    expect([pipe.transform(false, 'fromNow'), pipe.transform('', 'DD'), pipe.transform(null)]).toEqual([
      '--',
      '--',
      '--',
    ]);
  });
});
