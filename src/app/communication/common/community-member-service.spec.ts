/*
 * Tests opening a member's profile from a user id, and following a member while responses get
 * lost. `setUp` puts a fake server below the real service, so the requests, error handling and
 * retries in between run as in the app. Navigation and the loading indicator are mocks, on which
 * the tests check the outcome.
 */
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

  const setUp = (answers: FakeServer['answers']) => {
    const navigateForward = vi.fn();
    // `during` is the real method working on the mocked ones, so the tests see when it shows,
    // hides or reports an error.
    const loading = { show: vi.fn(), hide: vi.fn(), showError: vi.fn(), during: LoadingService.prototype.during };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: Object.assign(new FakeServer(), { answers }) },
        { provide: NavController, useValue: { navigateForward } },
        { provide: LoadingService, useValue: loading },
      ],
    });
    return { service: TestBed.inject(CommunityMemberService), navigateForward, loading };
  };

  // The last two columns are the profile that opens and the number of errors shown. An unreadable
  // user yields no partner, so the opening ends silently; a partner missing from the search raises
  // `RecordGone`, which is shown.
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
    const { service, navigateForward, loading } = setUp(answers);
    await service.openItemViewFromUserId(6, [9, 10]);
    expect(loading.showError).toHaveBeenCalledTimes(alerts);
    expect(loading.hide).toHaveBeenCalledOnce();
    const state = { preData: expect.objectContaining({ id: 9, firstTime: true }), itemsPages: [9, 10] };
    expect(navigateForward.mock.calls).toEqual(opened ? [[`/app/community/community-view/${opened}`, { state }]] : []);
  });

  it('shows whom the user follows after an outage, also if they tap again meanwhile', async () => {
    vi.useFakeTimers();
    const stored = { follow_me: false, follow_me_count: 20 };
    let reads = 0;
    // The first request stores the follow, 20 to 21, but its response is lost; the second tap
    // takes it back to 20.
    const { service } = setUp({
      '/website_wall/wall/toggle_follow': () => {
        stored.follow_me = !stored.follow_me;
        stored.follow_me_count += stored.follow_me ? 1 : -1;
        // The first response is lost.
        return stored.follow_me ? undefined : true;
      },
      // The first three reads fail. The fourth is the last that `reloadFollow` makes: one attempt
      // and three retries.
      [search]: () => (++reads > 3 ? { items: [{ id: 9, ...stored }] } : undefined),
    });
    // A copy, so changes to `stored` reach the member only through the service.
    const member = { id: 9, ...stored };
    void service.toggleFollow(member);
    await vi.advanceTimersByTimeAsync(2000);
    void service.toggleFollow(member);
    await vi.advanceTimersByTimeAsync(20_000);
    expect(reads).toBe(4);
    expect(member).toEqual({ id: 9, ...stored });
  });
});
