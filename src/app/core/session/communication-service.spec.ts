/*
 * Exercises `CommunicationService` against a fake server whose `answers` are keyed by route or by
 * model and method, and may be values, promises or functions. Polls stay open on a promise until a
 * test calls `answerPoll`, so a typical test polls, lets the request go out, answers it, and lets
 * the answer take effect before it looks. What the service publishes gathers in `events`, while
 * the requests that reached the server are read back with `sentTo`. Tests about pauses replace the
 * timers or only the clock, and browser events such as `online` stand for the phone's changes of
 * state.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { LocalUser } from '../database/local-user';
import { DeviceHttp } from '../device/http';
import { LoadingService } from '../dialogs/loading-service';
import { OdooService } from '../server/odoo-service';
import { CommunicationEvent, CommunicationService } from './communication-service';
import { FakeServer } from '../server/fake-server';
import { LocalConfigService } from '../settings/local-config-service';
import { UserService } from './user-service';

describe('CommunicationService', () => {
  const news = '/website_social_notification/inbox/news_count';
  const poll = '/longpolling/poll';
  const openChannel = 'mail.channel channel_get_and_minimize';
  // These mocks are created once for all tests, so `beforeEach` has to clear their recorded calls,
  // or a check such as "called once" would count calls of earlier tests.
  const setAppBadge = vi.fn(async () => undefined);
  const navigateForward = vi.fn();
  const [showError, showText] = [vi.fn(), vi.fn()];
  let server: FakeServer;
  let communication: CommunicationService;
  let events: CommunicationEvent[];
  /** Answers the open poll. */
  let answerPoll: (answer: unknown) => void;

  beforeEach(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    vi.clearAllMocks();
    Object.assign(navigator, { setAppBadge });
    localStorage.clear();
    server = new FakeServer();
    // Each poll puts its own resolver into `answerPoll`, so the variable belongs to the newest
    // poll. A test must let the next request go out before it answers again.
    server.answers = { [poll]: () => new Promise((resolve) => (answerPoll = resolve)) };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        { provide: NavController, useValue: { navigateForward } },
        { provide: LoadingService, useValue: { showError, showText } },
      ],
    });
    communication = TestBed.inject(CommunicationService);
    events = [];
    // The callback reads the variable `events` at each push. A test can therefore assign a new
    // array to drop what has happened so far and still receive later events.
    communication.getChatEvents().subscribe((event) => events.push(event));
  });

  // A service that waits to retry would add its events to those of the next test.
  afterEach(() => communication.unsubscribeChatEvents());

  // One conversation per number: `chats(1, 0, 2)` has three conversations with 3 unread messages
  // together, and `chats()` has none.
  const chats = (...unread: number[]) => ({
    channel_slots: { channel_direct_message: unread.map((message_unread_counter) => ({ message_unread_counter })) },
  });
  // A timer callback runs after the promise callbacks that are already waiting, so a chain of
  // answered requests gets through. With fake timers this promise would not resolve until the
  // clock is advanced, so those tests use `advanceTimersByTimeAsync(0)` instead.
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  const logOut = () => TestBed.inject(UserService).logout(TestBed.inject(OdooService));

  // Whatever is not a number counts as 0: in the last row the object with `error_text` gives no
  // news, and of the conversations 'none' and 2 only the 2 remains. A count whose request fails
  // stays at its last known value, which is 0 in a new service.
  it.each([
    [3, chats(1, 0, 2), { notification: 3, chats: 3, total: 6 }],
    [undefined, chats(2), { notification: 0, chats: 2, total: 2 }],
    [0, undefined, { notification: 0, chats: 0, total: 0 }],
    [{ error_text: 'none' }, chats('none' as never, 2), { notification: 0, chats: 2, total: 2 }],
  ])('counts unread news from the response %o and unread messages from %o', async (newsCount, summary, counts) => {
    server.answers[news] = newsCount;
    server.answers['/mail/client_action'] = summary;
    expect(await communication.getNewsCommunicationCount()).toEqual(counts);
    // With a total of 0 before and after, the menu has nothing to change, so no event is expected.
    // The app icon is updated even then.
    expect(events).toEqual(counts.total ? [{ event: 'notification:update:menu', ...counts }] : []);
    expect(setAppBadge).toHaveBeenCalledExactlyOnceWith(counts.total);
    await settle();
    // Counting news also starts the poll, although the test has not called `poll` itself.
    expect(server.sentTo(poll)).toHaveLength(1);
  });

  it('asks for the whole list of conversations only while the server refuses the numbers of unread messages', async () => {
    const refusal = { error: { code: 200, message: 'Odoo Server Error', data: { exception_type: 'access_error' } } };
    const count = () => communication.getChatsCommunicationCount();
    const listed = [{ id: 1, channel_id: [7, 'Eva'] }];
    server.answers = {
      'mail.channel.partner search_read': listed,
      'mail.channel search_read': [{ id: 7, message_unread_counter: 2 }],
      '/mail/client_action': chats(5),
    };
    // The first search yields the pair `[7, 'Eva']`, whose first element is the id for the second
    // search. That one reports 2 unread messages, so the whole list isn't needed.
    expect(await count()).toBe(2);
    server.answers['mail.channel.partner search_read'] = refusal;
    expect(await count()).toBe(5);
    // A cheap count may not fall back to the whole list. It returns the last known 5, and the
    // single request to '/mail/client_action' at the end proves that it asked for nothing more.
    expect(await communication.getChatsCommunicationCount(true)).toBe(5);
    server.answers['mail.channel.partner search_read'] = listed;
    expect(await count()).toBe(2);
    expect(server.sentTo('/mail/client_action')).toHaveLength(1);
  });

  it('counts the messages of users whose own partner is hidden from them', async () => {
    vi.spyOn(TestBed.inject(OdooService), 'getContext').mockReturnValue({ uid: 7 });
    void new LocalUser(7, 'ana', 1, 70).save();
    // The pattern picks the first condition of the search domain. Only `['partner_id', '=', 70]`,
    // built from the stored user, finds the conversation; a search through `partner_id.user_ids`
    // would get an empty list here and the count would be 0.
    const findMembers = ({ args: [[[field, , value]]] }: { args: [[[string, string, unknown]]] }) =>
      field === 'partner_id' && value === 70 ? [{ id: 1, channel_id: [7, 'Eva'] }] : [];
    server.answers['mail.channel.partner search_read'] = findMembers;
    server.answers['mail.channel search_read'] = [{ id: 7, message_unread_counter: 2 }];
    expect(await communication.getChatsCommunicationCount()).toBe(2);
    LocalUser.forgetAll();
  });

  it('keeps the newest number of messages when the response to an older request arrives later', async () => {
    let answer!: (summary: unknown) => void;
    server.answers['/mail/client_action'] = new Promise((resolve) => (answer = resolve));
    const older = communication.getNewsCommunicationCount();
    // Lets the older request pick up the open promise before the answer is replaced; otherwise
    // both requests could get `chats(1)`.
    await settle();
    server.answers['/mail/client_action'] = chats(1);
    expect(await communication.getChatsCommunicationCount()).toBe(1);
    // The first call has numbered its requests 1 for news and 2 for messages, the later count has
    // number 3. As 2 is below the newest answered number 3, the late 3 messages are dropped and
    // the older call returns 1 as well.
    answer(chats(3));
    expect(await older).toMatchObject({ chats: 1 });
  });

  it('updates the number on the app icon when only the messages are counted', async () => {
    Object.assign(server.answers, { [news]: 3, '/mail/client_action': chats(2) });
    await communication.getNewsCommunicationCount();
    server.answers['/mail/client_action'] = chats(0);
    await communication.getChatsCommunicationCount();
    // First 3 news and 2 messages make 5. The second count changes only the messages to 0, and the
    // 3 news from before stay in the total.
    expect(setAppBadge.mock.calls).toEqual([[5], [3]]);
  });

  it('keeps the last counts while the server is unreachable, then makes all listeners reload', async () => {
    // `requestReload` publishes its event only while a user is logged in, so tests that expect a
    // reload store a password first.
    TestBed.inject(LocalConfigService).setPass('secret');
    Object.assign(server.answers, { [news]: 3, '/mail/client_action': chats(2) });
    await communication.getNewsCommunicationCount();
    Object.assign(server.answers, { [news]: undefined, '/mail/client_action': undefined });
    // The second round shows that a reload can be requested again after the first one, which
    // requires that the pending mark is cleared once the pause is over.
    for (const outage of ['first', 'second']) {
      expect(await communication.getNewsCommunicationCount()).toEqual({ notification: 3, chats: 2, total: 5 });
      // Without emptying the list, the event of the first round would satisfy the check in the
      // second.
      events = [];
      // Coming back online ends the pause early, so the test needs no fake clock.
      dispatchEvent(new Event('online'));
      await settle();
      expect(events, outage).toContainEqual({ event: 'communication:poll_update', channels: [] });
    }

    Object.assign(server.answers, { [news]: 0, '/mail/client_action': chats(0) });
    await communication.getNewsCommunicationCount();
    // The total is 0 now but was 5 before, so the event is still sent; without it the menu would
    // go on showing the old numbers.
    expect(events.at(-1)).toEqual({ event: 'notification:update:menu', notification: 0, chats: 0, total: 0 });
  });

  it('reloads ever more rarely while one listener fails, although the messages can be counted', async () => {
    vi.useFakeTimers();
    TestBed.inject(LocalConfigService).setPass('secret');
    // An empty list of conversations ends the count at 0 without a further request. The requests
    // to '/mail/client_action' counted below thus come from `load` alone, which fails because that
    // route has no answer.
    server.answers['mail.channel.partner search_read'] = [];
    const load = () =>
      TestBed.inject(UserService)
        .getUserChatInfo()
        .catch((error) => communication.requestReload(error));
    // This closes a loop: the failed `load` requests a reload, the reload event calls `load`
    // again. The count beside it succeeds each time, and that success must not shorten the growing
    // pauses.
    communication
      .getChatEvents()
      .subscribe(() => void Promise.all([load(), communication.getChatsCommunicationCount()]));
    void load();
    await vi.advanceTimersByTimeAsync(600_000);
    // Ten minutes with fewer than 25 requests means more than 24 seconds between them on average.
    // If the number of failures began again at 0 after each reload, there would be far more.
    expect(server.sentTo('/mail/client_action').length).toBeLessThan(25);
  });

  it('does not show the number of messages to the next user', async () => {
    // With the login held at true, the 0 at the end can only come from the changed `uid`, not from
    // a missing login.
    vi.spyOn(TestBed.inject(UserService), 'isLogin').mockReturnValue(true);
    server.answers['/mail/client_action'] = chats(2);
    await communication.getChatsCommunicationCount();
    expect(communication.lastChatsCount).toBe(2);
    vi.spyOn(TestBed.inject(OdooService), 'getContext').mockReturnValue({ uid: 8 });
    expect(communication.lastChatsCount).toBe(0);
  });

  it('polls again after each list of notifications, from the newest id on, until the response is no list', async () => {
    // The second call must not open another poll: the list of ids below has 0 twice, once for this
    // poll and once after the first empty answer.
    communication.poll();
    communication.poll();
    await settle();
    const message = { id: 12, channel: ['db', 'mail.channel', 7] };
    const forUser = { id: 9, channel: ['db', 'res.partner', 70] };
    const seen = { ...forUser, message: { info: 'channel_seen', id: 8 } };
    // The newest id must never go back. After 12 come notifications with the ids 9 and 5, and an
    // entry that is `null`, yet each later request still asks from 12 on. The final `false` is no
    // list, so no request follows it.
    for (const answer of [[], [forUser, message], [], [seen, message], [seen], [{ id: 5 }], [null], false]) {
      answerPoll(answer);
      await settle();
    }
    expect(server.sentTo(poll).map((params) => (params as { last: number }).last)).toEqual([
      0, 0, 12, 12, 12, 12, 12, 12,
    ]);
    const event = 'communication:poll_update';
    // An empty answer at once means that a notification has got lost.
    const lost = { channels: [] };
    // Seven events for eight answers, since `false` publishes nothing. `toEqual` treats a missing
    // property like an undefined one, so `{}` stands for undefined `channels`: the entry named no
    // conversation, and any of them may have changed. The notification `seen` adds its id 8 to
    // `seen` but no conversation to `channels`.
    const changed = [lost, { channels: [7] }, lost, { channels: [7], seen: [8] }, { channels: [], seen: [8] }, {}, {}];
    expect(events).toEqual(changed.map((changes) => ({ event, ...changes })));

    // Polling that has ended by itself can be started again, which makes the ninth request.
    communication.poll();
    await settle();
    expect(server.sentTo(poll)).toHaveLength(9);
  });

  it('reports each empty response, as the session may have ended, and assumes losses after a new login', async () => {
    vi.useFakeTimers();
    communication.poll();
    // Each answer comes after 50 seconds, so its emptiness is ordinary and doesn't point to a
    // loss. The login after the first answer changes only how the second one is reported; the
    // third is ordinary again.
    for (const login of [true, false, false]) {
      await vi.advanceTimersByTimeAsync(50_000);
      answerPoll([]);
      await vi.advanceTimersByTimeAsync(0);
      // What the listeners read signs in again.
      if (login) TestBed.inject(UserService).logins.set(2);
    }
    const event = 'communication:poll_update';
    const nothing = { event, channels: [], seen: [] };
    // The middle event lacks `seen`, in contrast to the empty list in the others: after a new
    // login it is unknown which messages have been seen.
    expect(events).toEqual([nothing, { event, channels: [] }, nothing]);
  });

  it.each([
    [{ code: 200, message: 'Odoo Server Error', data: {} }, 1],
    [{ code: 100, message: 'Odoo Session Expired' }, 2],
  ])(
    'polls again at once after an expired session, but not after other server errors: %j, polls: %i',
    async (error, times) => {
      TestBed.inject(LocalConfigService).setPass('secret');
      vi.useFakeTimers();
      communication.poll();
      await vi.advanceTimersByTimeAsync(0);
      answerPoll({ error });
      await vi.advanceTimersByTimeAsync(1000);
      // The expired session gives 2 polls and 1 event within a second, the other error 1 poll and
      // no event, so the events are one fewer than the polls in both rows.
      expect([events.length, server.sentTo(poll).length]).toEqual([times - 1, times]);
    },
  );

  it.each([
    // The server has forgotten its first notifications by then.
    ['after a minute', undefined, () => vi.advanceTimersByTimeAsync(60_000)],
    ['when the app becomes visible', [], () => document.dispatchEvent(new Event('visibilitychange'))],
  ])('polls again %s if the server has responded with an error', async (_, channels, wait) => {
    vi.useFakeTimers();
    TestBed.inject(LocalConfigService).setPass('secret');
    communication.poll();
    await vi.advanceTimersByTimeAsync(0);
    answerPoll({ error: { code: 200, message: 'Odoo Server Error', data: {} } });
    await vi.advanceTimersByTimeAsync(1000);
    // A second after the error there is still one request, so the next one is due to `wait` and
    // not to an immediate repetition.
    expect(server.sentTo(poll)).toHaveLength(1);
    await wait();
    await vi.advanceTimersByTimeAsync(0);
    expect([events, server.sentTo(poll).length]).toEqual([[{ event: 'communication:poll_update', channels }], 2]);
  });

  it('polls again when the phone is back online, and makes all listeners reload', async () => {
    TestBed.inject(LocalConfigService).setPass('secret');
    communication.poll();
    await settle();
    // Resolving a promise with a rejected one rejects it, so the open poll fails as it would when
    // the connection is lost.
    answerPoll(Promise.reject(new Error()));
    await settle();
    expect([events, server.sentTo(poll).length]).toEqual([[], 1]);
    dispatchEvent(new Event('online'));
    await settle();
    expect([events, server.sentTo(poll).length]).toEqual([[{ event: 'communication:poll_update', channels: [] }], 2]);
  });

  // The columns are how long a connection lasts before it fails, the answer to the count, the
  // limits for the number of polls in ten minutes, and whether an event without `channels` is
  // expected. A connection of 30 seconds allows 600 / 30 = 20 polls when each follows at once.
  it.each([
    ['once a minute while the server fails', 0, undefined, [15, 20], true],
    ['at once in a network that ends each connection after half a minute', 30_000, chats(), [19, 20], false],
    ['at once while each request gets lost, which takes half a minute', 30_000, undefined, [19, 20], true],
  ])('polls again %s', async (_, open, summary, [least, most], mayMissNews) => {
    vi.useFakeTimers();
    TestBed.inject(LocalConfigService).setPass('secret');
    server.answers[poll] = () => new Promise((_, reject) => setTimeout(reject, open, new Error()));
    server.answers['/mail/client_action'] = summary;
    // A listener that reads after each event, as pages do. When its count fails too, it requests a
    // reload of its own, which must not multiply the polls.
    communication.getChatEvents().subscribe(() => communication.getChatsCommunicationCount());
    communication.poll();
    await vi.advanceTimersByTimeAsync(600_000);
    expect(server.sentTo(poll).length).toBeGreaterThanOrEqual(least);
    expect(server.sentTo(poll).length).toBeLessThanOrEqual(most);
    expect(events.some((event) => event.event === 'communication:poll_update' && !event.channels)).toBe(mayMissNews);
  });

  it('assumes that any conversation may have new messages after an outage of a minute, not after a short one', async () => {
    vi.useFakeTimers();
    TestBed.inject(LocalConfigService).setPass('secret');
    communication.poll();
    await vi.advanceTimersByTimeAsync(0);
    // Keeps the function that leaves polls open, to put it back once the outage is over. The
    // failing answer has to be in place before the open poll is rejected, or the first repetition
    // would succeed in waiting.
    const { [poll]: works } = server.answers;
    server.answers[poll] = () => Promise.reject(new Error());
    answerPoll(Promise.reject(new Error()));
    // The sixth pause may end only after 63 s.
    await vi.advanceTimersByTimeAsync(65_000);
    const event = 'communication:poll_update';
    const none = { event, channels: [] };
    expect(events).toEqual([none, none, none, none, none, { event, channels: undefined }]);

    server.answers[poll] = works;
    dispatchEvent(new Event('online'));
    await vi.advanceTimersByTimeAsync(0);
    events = [];
    answerPoll([]);
    await vi.advanceTimersByTimeAsync(0);
    answerPoll(Promise.reject(new Error()));
    // The server holds the next request until there is a message.
    await vi.advanceTimersByTimeAsync(50_000);
    answerPoll([{ id: 12, channel: ['db', 'mail.channel', 7] }]);
    await vi.advanceTimersByTimeAsync(0);
    // The 50 seconds without an answer are no outage, as the request was open all the time. The
    // last event therefore names conversation 7 alone instead of leaving `channels` undefined.
    expect(events).toEqual([none, none, { event, channels: [7], seen: [] }]);
  });

  it('polls at once when a page opens during the pause after a failure, and makes all listeners reload', async () => {
    communication.poll();
    await settle();
    answerPoll(Promise.reject(new Error()));
    await settle();
    communication.poll();
    // Two pages that open during the pause share one new request: the total is 2, not 3.
    communication.poll();
    await settle();
    expect([events, server.sentTo(poll).length]).toEqual([[{ event: 'communication:poll_update', channels: [] }], 2]);
  });

  // Each row holds one argument that is itself a list, hence the many brackets: first an empty
  // answer, then one with a message.
  it.each([[[]], [[{ id: 12, channel: ['db', 'mail.channel', 7] }]]])(
    'makes all listeners reload if the phone has slept and the old response %j arrives before the app is visible',
    async (news) => {
      TestBed.inject(LocalConfigService).setPass('secret');
      communication.poll();
      await settle();
      // Without fake timers this moves only the date by eight hours. Timers go on as usual, so
      // `settle` still works, and the service sees a gap as after a sleep.
      vi.setSystemTime(Date.now() + 8 * 60 * 60_000);
      answerPoll(news);
      await settle();
      document.dispatchEvent(new Event('visibilitychange'));
      await settle();
      // Exactly one event, without `channels`. Even the answer that names conversation 7 must not
      // narrow the reload to it, because other messages may have been missed during the sleep.
      expect(events).toEqual([{ event: 'communication:poll_update' }]);
    },
  );

  it('polls again when the app is visible after the phone has slept, but not after a look at another app', async () => {
    TestBed.inject(LocalConfigService).setPass('secret');
    communication.poll();
    await settle();
    const polls: number[] = [];
    // The clock moves 5 seconds and then 60 more. `polls` holds running totals, so `[1, 2]` means
    // no new request after the short absence and one after the long one.
    for (const seconds of [5, 60]) {
      vi.setSystemTime(Date.now() + seconds * 1000);
      document.dispatchEvent(new Event('visibilitychange'));
      await settle();
      polls.push(server.sentTo(poll).length);
    }
    expect(polls).toEqual([1, 2]);
  });

  it('ignores responses that arrive after a logout, and polls again for the next user', async () => {
    let answerNews!: (count: number) => void;
    server.answers[news] = new Promise<number>((resolve) => (answerNews = resolve));
    void communication.getNewsCommunicationCount();
    communication.poll();
    await settle();
    // The next poll will overwrite `answerPoll`, so the resolver that belongs to the old user is
    // kept under its own name.
    const answerOldPoll = answerPoll;
    await logOut();
    answerOldPoll([{ id: 12 }]);
    answerNews(4);
    await settle();
    // Neither the list nor the 4 news of the old session may show: no event, no number but 0 on
    // the icon, and no poll after the late answer.
    expect([events, setAppBadge.mock.calls, server.sentTo(poll).length]).toEqual([[], [[0]], 1]);

    // The minute between the two users must not pass for an outage. The event below has an empty
    // `channels`, whereas an outage would leave it undefined.
    vi.setSystemTime(Date.now() + 60_000);
    communication.poll();
    await settle();
    answerPoll([{ id: 13, channel: ['db', 'res.partner', 71] }]);
    await settle();
    expect(events).toEqual([{ event: 'communication:poll_update', channels: [] }]);
    expect(server.sentTo(poll)).toHaveLength(3);
  });

  it.each([
    [{ id: 4, direct_partner: [{ id: 9 }] }, true],
    [{ id: 4, direct_partner: [] }, false],
    [false, false],
    [{ error: { code: 200, message: 'Odoo Server Error' } }, false],
  ])('given the channel %o, reports whether the user may write to the partner: %s', async (channel, available) => {
    // `false` and an empty `direct_partner` both mean no, and an error from the server is final as
    // well: a new attempt is only for failures without an answer.
    server.answers[openChannel] = channel;
    expect(await communication.showContact(9)).toBe(available);
  });

  it('checks again after a network failure whether the user may write to a partner', async () => {
    // No answer is set yet, so the first attempt fails and the second follows at once. After the
    // second failure `showContact` pauses, and the `online` event ends that pause for the third
    // attempt, which finds the partner.
    const contact = communication.showContact(9);
    await settle();
    server.answers[openChannel] = { id: 4, direct_partner: [{ id: 9 }] };
    dispatchEvent(new Event('online'));
    expect(await contact).toBe(true);
  });

  describe('a conversation', () => {
    const channel = { id: 4, channel_type: 'chat', direct_partner: [{ id: 9, name: 'Eva' }] };
    // The name contains markup and `$&`, which JavaScript's `replace` would treat as a pattern in
    // a replacement text. Both have to arrive in the message as literal characters, the markup
    // escaped.
    const user = new LocalUser(7, 'ana', 1, 70, undefined, undefined, 'Ana <b>$&</b>');

    // Runs after the outer `beforeEach`, so the services are taken from the test bed that has just
    // been configured.
    beforeEach(() => {
      const translate = TestBed.inject(TranslateService);
      translate.setTranslation('en', { CONTACT_INFORMATION_BTN_MSG: "I'm {{CLIENT}}, about {{PRODUCT}}" });
      translate.use('en');
      vi.spyOn(TestBed.inject(UserService), 'getUser').mockResolvedValue(user);
    });

    const name = 'Sun & "Sea" $1';
    // Only the inserted values are escaped. The apostrophe belongs to the translation itself and
    // stays as it is.
    const client = "I'm Ana &lt;b&gt;$&amp;&lt;/b&gt;, about ";
    const product = 'Sun &amp; &quot;Sea&quot; $1';
    const href = `${location.origin}/p?a=1&amp;b=&quot;`;
    // Without a product there is no first message. A product without an address is named as plain
    // text; with one it becomes a link, whose text starts with the category if there is one.
    it.each([
      [undefined, null],
      [{ name, categ_id: false as const, website_url: false as const }, client + product],
      [
        { name, categ_id: [1, 'Tours'] as [number, string], website_url: '/p?a=1&b="' },
        `${client}<a name="weblink" href="${href}">Tours: ${product}</a>`,
      ],
    ])('about %o begins with the message %s', async (about, firstMsg) => {
      server.answers[openChannel] = channel;
      await communication.launchDirectChat(9, '/app/agency', about);
      const state = { data: channel, backUrl: '/app/agency', firstMsg };
      // The 4 in the route is the id of the channel that the server returned, not the partner's id
      // 9.
      expect(navigateForward.mock.calls).toEqual([['/app/chat/communication-messenger-view/4', { state }]]);
    });

    it('that the server refuses shows the error; guests are asked to log in', async () => {
      await communication.launchDirectChat(9, '/app/agency');
      // The translations of this block lack this key, so the translation service returns the key
      // itself.
      expect(showText).toHaveBeenCalledExactlyOnceWith('COMUN_USER_GUEST_NEEDLOGIN');
      vi.spyOn(TestBed.inject(UserService), 'isLogin').mockReturnValue(true);
      await communication.launchDirectChat(9, '/app/agency');
      expect(showError).toHaveBeenCalledOnce();
      expect(navigateForward).not.toHaveBeenCalled();
    });
  });
});
