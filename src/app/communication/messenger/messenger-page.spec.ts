/*
 * Runs the messenger page against a fake server for almost three minutes, in which long polls
 * return without news. The page should keep polling but request the list of conversations only
 * once, even if that request or a preview fails.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { FakeServer } from '../../core/server/fake-server';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { MessengerPage } from './messenger-page';

/**
 * The body of an Odoo error answer, here for a user who lacks the access rights.
 */
const refusal = { error: { code: 200, message: 'Odoo Server Error', data: { exception_type: 'access_error' } } };

it.each([
  ['the server crashes at the last message of one', {}],
  ['it refuses the list', { '/mail/client_action': refusal }],
])('does not load all conversations again because %s, nor when nothing happens', async (_, answers) => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.useFakeTimers();
  localStorage.clear();
  const server = new FakeServer();
  const rows = [1, 2].map((id) => ({ id, uuid: `${id}`, channel_type: 'chat', direct_partner: [{ id: 10 + id }] }));
  // A poll stays open for 50 seconds and then brings no news. A preview request that includes
  // conversation 2 fails as a whole, while one for conversation 1 alone succeeds. The answers of
  // the test case come last, so they replace the defaults.
  server.answers = {
    '/longpolling/poll': () => new Promise((resolve) => setTimeout(resolve, 50_000, [])),
    '/mail/client_action': { channel_slots: { channel_direct_message: rows } },
    'mail.channel channel_fetch_preview': ({ args: [ids] }: { args: [number[]] }) =>
      ids.includes(2) ? { error: { code: 200, message: 'Odoo Server Error', data: {} } } : [{ id: 1 }],
    ...answers,
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DeviceHttp, useValue: server },
      ...[NavController, LoadingService, DialogService].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  TestBed.inject(LocalConfigService).setPass('secret');
  // The page is created without its template, so the test calls the hook that Ionic would call.
  TestBed.runInInjectionContext(() => new MessengerPage()).ionViewWillEnter();
  await vi.advanceTimersByTimeAsync(170_000);
  // Polls begin after 0, 50, 100 and 150 seconds; the fourth is still open at 170. This proves
  // that polling went on, so the single list request below is not just the result of a page that
  // stopped.
  expect(server.sentTo('/longpolling/poll')).toHaveLength(4);
  expect(server.sentTo('/mail/client_action')).toHaveLength(1);
});
