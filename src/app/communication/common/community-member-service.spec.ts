import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../../core/device/http';
import { LoadingService } from '../../core/dialogs/loading-service';
import { FakeServer } from '../../core/server/fake-server';
import { CommunityMemberService } from './community-member-service';

describe('CommunityMemberService', () => {
  const search = '/website/app/search/follow';
  const user = 'res.users read';

  it.each([
    [
      'opens the profile of a user',
      { [user]: [{ id: 6, partner_id: [9, 'Ana'] }], [search]: { items: [{ id: 9 }] } },
      9,
      0,
    ],
    ['shows no error when the user cannot be read', { [user]: { error: { message: 'No' } } }, undefined, 0],
    [
      'shows an error when the user is no community member',
      { [user]: [{ id: 6, partner_id: [9, 'Ana'] }], [search]: { items: false } },
      undefined,
      1,
    ],
  ])('%s', async (_, answers, opened, alerts) => {
    const navigateForward = vi.fn();
    const loading = { show: vi.fn(), hide: vi.fn(), showError: vi.fn(), during: LoadingService.prototype.during };
    const server = Object.assign(new FakeServer(), { answers });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        { provide: NavController, useValue: { navigateForward } },
        { provide: LoadingService, useValue: loading },
      ],
    });
    await TestBed.inject(CommunityMemberService).openItemViewFromUserId(6, [9, 10]);
    expect(loading.showError).toHaveBeenCalledTimes(alerts);
    expect(loading.hide).toHaveBeenCalledOnce();
    const state = { preData: expect.objectContaining({ id: 9, firstTime: true }), itemsPages: [9, 10] };
    expect(navigateForward.mock.calls).toEqual(opened ? [[`/app/community/community-view/${opened}`, { state }]] : []);
  });
});
