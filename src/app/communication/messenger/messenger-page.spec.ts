import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { FakeServer } from '../../core/server/fake-server';
import { CommunicationService } from '../../core/session/communication-service';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { MessengerPage } from './messenger-page';

describe('MessengerPage', () => {
  const lists = () => server.sentTo('/mail/client_action').length;
  let server: FakeServer;
  let page: MessengerPage;

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    vi.useFakeTimers();
    localStorage.clear();
    server = new FakeServer();
    const rows = [1, 2].map((id) => ({ id, uuid: `${id}`, channel_type: 'chat', direct_partner: [{ id: 10 + id }] }));
    server.answers = {
      '/longpolling/poll': () => new Promise(() => undefined),
      '/mail/client_action': { channel_slots: { channel_direct_message: rows } },
      // The server fails to prepare the last message of the second conversation.
      'mail.channel channel_fetch_preview': ({ args: [ids] }: { args: [number[]] }) =>
        ids.includes(2) ? { error: { code: 200, message: 'Odoo Server Error', data: {} } } : [{ id: 1 }],
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        ...[NavController, LoadingService, DialogService].map((provide) => ({ provide, useValue: {} })),
      ],
    });
    TestBed.inject(LocalConfigService).setPass('secret');
    page = TestBed.runInInjectionContext(() => new MessengerPage());
    page.ionViewWillEnter();
    await vi.advanceTimersByTimeAsync(0);
  });

  afterEach(() => TestBed.inject(CommunicationService).unsubscribeChatEvents());

  it('does not load all conversations again because the server crashes at the last message of one', async () => {
    await vi.advanceTimersByTimeAsync(40_000);
    expect(lists()).toBe(1);
  });
});
