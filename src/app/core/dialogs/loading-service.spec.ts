/*
 * Runs the loading overlay with real Ionic elements and judges it by what is left in the document:
 * overlays, classes of `body` and the cover that blocks taps. A new `ion-app` and a new service
 * precede each test, but the count of opening dialogs belongs to the module `open-dialog` and
 * lives on, so a test has to let its openings finish.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { toServerError, toStatusError } from '../server/server-error';
import { LoadingService } from './loading-service';

describe('LoadingService', () => {
  let loading: LoadingService;
  const onScreen = () => document.querySelectorAll('ion-loading').length;

  beforeEach(() => {
    document.body.innerHTML = '<ion-app></ion-app>';
    TestBed.configureTestingModule({
      providers: [provideIonicAngular({ animated: false }), provideTranslateService()],
    });
    loading = TestBed.inject(LoadingService);
  });

  it('leaves no overlay open when it is shown and hidden in quick succession', async () => {
    // Nothing is awaited between the calls, so `hide` meets overlays that are still opening. The
    // second and third `show` wait for the first `hide`, and the last `hide` closes both of their
    // overlays.
    const steps = [loading.show(), loading.hide(), loading.show(), loading.show(), loading.hide()];
    await steps[3];
    // Without this check, a service that shows nothing at all would pass.
    expect(onScreen()).toBeGreaterThan(0);
    await Promise.all(steps);
    expect([onScreen(), document.body.className, document.querySelector('.dialog-coming')]).toEqual([0, '', null]);
  });

  it('lets Back close the page only if nothing but its own overlay covers it', async () => {
    // The rows run in order, each on what the one before has left open: the page's own overlay, a
    // plain one above it, none, and finally an alert together with an overlay of the page.
    const coverings: [open: () => Promise<unknown>, isForPage: boolean][] = [
      [() => loading.showForPage({}, false), true],
      [() => loading.show(), false],
      [() => loading.hide(), false],
      [() => loading.showText('Saved').then(() => loading.showForPage({}, false)), false],
    ];
    for (const [open, isForPage] of coverings) {
      await open();
      expect(loading.isForPage).toBe(isForPage);
    }
    // The overlay of the last row is still open, and now nothing else covers the page.
    await document.querySelector('ion-alert')!.dismiss();
    expect(loading.isForPage).toBe(true);
    await loading.hide();
  });

  it('leaves the focus in the field in which the user types when it closes', async () => {
    await loading.show();
    // The field gets the focus only after the overlay has opened. By then `show` has switched off
    // `keyboardClose`, with which Ionic would blur the field on closing.
    const field = document.querySelector('ion-app')!.appendChild(document.createElement('input'));
    field.focus();
    await loading.hide();
    expect([onScreen(), document.activeElement]).toEqual([0, field]);
  });

  it('makes the page accessible to screen readers again after it was shown while a dialog was closing', async () => {
    await loading.showText('Saved');
    const alert = document.querySelector('ion-alert')!;
    // Animations are switched off here, so the alert would close too quickly for `show` to meet
    // it. This one takes 200 ms.
    const play = () => new Promise((resolve) => setTimeout(resolve, 200));
    alert.leaveAnimation = () => ({ play, duration: () => {}, beforeAddWrite: () => {}, destroy: () => {} }) as never;
    void alert.dismiss();
    // Resolves before the animation ends, so the overlay is requested while the alert is still
    // closing and has to wait for it in `openDialog`.
    await alert.onWillDismiss();
    await loading.show();
    await loading.hide();
    expect([onScreen(), document.body.className, document.querySelector('.dialog-coming')]).toEqual([0, '', null]);
  });

  // No translations are loaded, so keys appear as they are. The text in `fullTrace` wins over the
  // outer one: the second row shows its message, not 'Other', and its bold tags must appear as
  // text.
  it.each([
    [toServerError({ data: { exception_type: 'access_error', message: 'Rule 7' } }), 'COMUN_LOADING_DATA_ERROR_ACCESS'],
    [{ fullTrace: { data: { message: 'Not <b>published</b>' } }, data: { message: 'Other' } }, 'Not <b>published</b>'],
    [{ data: { message: 'Offer gone' } }, 'Offer gone'],
    [{ fullTrace: { data: { message: 'Too late\nNone', arguments: ['Too late', null] } } }, 'Too late'],
    [
      toServerError({ data: { exception_type: 'internal_error', message: "'bool' object is not iterable" } }),
      'COMUN_SERVER_FAILED',
    ],
    [toStatusError(500, 'Internal Server Error'), 'COMUN_LOADING_DATA_ERROR'],
    ['Choose a day', 'Choose a day'],
    [{ title: 'wrong_login', message: '', fullTrace: { uid: false } }, 'COMUN_PASSWORD_REFUSED'],
    ['', 'COMUN_LOADING_DATA_ERROR'],
    [undefined, 'COMUN_LOADING_DATA_ERROR'],
  ])('shows the reason for the error %o', async (error, text) => {
    // Not awaited: the error comes while the overlay is still opening, and the overlay must be
    // gone once the alert is there.
    void loading.show();
    await loading.showError(error);
    const alert = document.querySelector('ion-alert')!;
    expect([alert.querySelector('h2')?.textContent, alert.querySelector('h3')?.textContent]).toEqual([
      'COMUN_DIALOG_ERROR_TITLE',
      text,
    ]);
    expect(onScreen()).toBe(0);
    await alert.dismiss();
  });
});
