/*
 * Runs a real conversation against a fake server and fake timers to check sending, loading,
 * marking as read and announcing. Tests set `server.answers` by model and method, as a fixed
 * answer or a function, then advance the clock and compare the requests and the shown messages.
 * The `keep` callback fills `unsent`, from which `restart` feeds the next conversation, as if the
 * app had been opened again. Partner 70 is the own user.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LocalUser } from '../../core/database/local-user';
import { DeviceHttp } from '../../core/device/http';
import { FakeServer } from '../../core/server/fake-server';
import { OdooService } from '../../core/server/odoo-service';
import { UnsentMessage } from '../../core/session/unsent-messages';
import { Conversation } from './conversation';

describe('Conversation', () => {
  const post = 'mail.channel message_post';
  const showError = vi.fn();
  const listen = vi.fn();
  let server: FakeServer;
  let conversation: Conversation;
  let unsent: readonly UnsentMessage[];

  beforeEach(() => {
    vi.clearAllMocks();
    vi.useFakeTimers();
    server = new FakeServer();
    server.answers = { 'mail.message message_fetch': [] };
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: DeviceHttp, useValue: server }],
    });
    start();
  });

  function start(): void {
    const getUser = async () => new LocalUser(7, 'ana', 1, 70);
    const keep = (messages: readonly UnsentMessage[]) => void (unsent = messages);
    conversation = new Conversation(4, TestBed.inject(OdooService), getUser, showError, keep, listen);
  }

  function restart(): void {
    conversation.stop();
    start();
    // Each `enqueue` reassigns `unsent` through `keep`, but `forEach` goes on over the old array,
    // so no message is skipped.
    unsent.forEach((message) => conversation.enqueue(message));
  }

  const sent = () => server.sentTo(post).map((params) => (params as { kwargs: { body: string } }).kwargs.body);

  // No second request may leave before the first has arrived. With 47 seconds, the phone's repeats
  // up to 31 seconds get lost and the one at 63 arrives. The app gives up waiting at 20, but its
  // first successful fetch comes after 47, so it plans the next request for 94 at the earliest. A
  // fetch finds the message before that.
  it.each([
    [19, 'while the app stays open', 300, 0],
    [47, 'while the app stays open', 300, 0],
    [47, 'although the phone sets its clock back in it', 300, 3_600_000],
    [36, 'although the app is opened again in it', 22, 0],
  ])('sends a message once from a tunnel of %i seconds, %s', async (tunnel, _, restartAt, setBack) => {
    await conversation.loadFirstMsg();
    const begin = performance.now();
    // `performance.now` doesn't follow `vi.setSystemTime`, so the tunnel keeps its length when the
    // phone's clock jumps.
    const time = () => (performance.now() - begin) / 1000;
    const after = (seconds: number) => new Promise((resolve) => setTimeout(resolve, (seconds - time()) * 1000));
    const received: object[] = [];
    server.answers['mail.message message_fetch'] = () => after(Math.max(tunnel, time())).then(() => [...received]);
    server.answers[post] = async () => {
      // The phone repeats the request after 1, 3, 7, 15, 31 and 63 seconds.
      const sentAt = time();
      let delay = 1;
      while (sentAt + delay < tunnel) delay = 2 * delay + 1;
      await after(sentAt + delay);
      return received.push({ id: received.length + 1, author_id: [70, 'Ana'], body: '<p>Hola</p>', date: false });
    };
    conversation.post('Hola');
    await vi.advanceTimersByTimeAsync(1000);
    vi.setSystemTime(Date.now() - setBack);
    await vi.advanceTimersByTimeAsync(restartAt * 1000 - 1000);
    restart();
    void conversation.loadFirstMsg();
    await vi.advanceTimersByTimeAsync(300_000);
    expect(received).toHaveLength(1);
    expect(conversation.dataMsgs()).toMatchObject([{ id: 1 }]);
  });

  const neverAnswer = () => new Promise(() => undefined);
  // Visits are in seconds, with ten more between them. In the first row, the request times out at
  // 20 and `resendAt` is set to twice the time passed, beyond 40. The third visit starts at 48 and
  // can send because that time was stored; computed anew, it would be 96. In the second row, the
  // stored time is about an hour ahead, so `isDue` caps it at a minute, which fits into 70
  // seconds. In the third, the failure clears `sentAt`, so the next visit needn't wait.
  it.each<[string, () => Promise<unknown>, number[], number]>([
    ['in a tunnel', neverAnswer, [25, 3, 3], 0],
    ['in a tunnel, after which the phone sets its clock back', neverAnswer, [25, 70], 3_600_000],
    ['without a connection', () => Promise.reject(new Error()), [0.5, 3], 0],
  ])(
    'sends a message that was written %s, even if the app is never open for long',
    async (_, lose, visits, setBack) => {
      await conversation.loadFirstMsg();
      const answers = [lose];
      server.answers[post] = () => (answers.shift() ?? (async () => 12))();
      conversation.post('Hola');
      for (const seconds of visits) {
        await vi.advanceTimersByTimeAsync(seconds * 1000);
        conversation.stop();
        vi.setSystemTime(Date.now() - setBack);
        await vi.advanceTimersByTimeAsync(10_000);
        restart();
      }
      expect(unsent).toEqual([]);
      expect(sent()).toHaveLength(2);
    },
  );

  it('shows what others wrote before a message whose response was lost', async () => {
    await conversation.loadFirstMsg();
    const received = [{ id: 1, author_id: [12, 'Luis'], body: '<p>Hola</p>', date: false }];
    server.answers['mail.message message_fetch'] = ({ args: [[[, , id]]] }: { args: [[[string, string, number]]] }) =>
      received.filter((message) => message.id > id).reverse();
    server.answers[post] = () => {
      const id = received.push({ id: received.length + 1, author_id: [70, 'Ana'], body: '<p>ok</p>', date: false });
      // The second 'ok' is stored with id 3 before its response fails. Its `after` is 2, yet
      // fetching starts from 0, the newest fetched id, and so brings message 1 from Luis too.
      return id < 3 ? id : Promise.reject(new Error());
    };
    conversation.post('ok');
    conversation.post('ok');
    await vi.advanceTimersByTimeAsync(5000);
    expect(conversation.dataMsgs()).toMatchObject([{ id: 1 }, { id: 2 }, { id: 3 }]);
  });

  const seen = 'mail.channel channel_seen';
  const marks = () => server.sentTo(seen).length;
  const message = (id: number) => ({ id, author_id: [80, 'Eva'], body: 'Hola', date: false });
  const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

  it('marks what has loaded until the server knows, and nothing that arrives while one leaves', async () => {
    server.answers['mail.message message_fetch'] = [message(1)];
    server.answers[seen] = () => Promise.reject(new Error());
    conversation.isShown = true;
    await conversation.loadFirstMsg();
    await vi.advanceTimersByTimeAsync(0);
    expect(marks()).toBe(1);
    server.answers['mail.message message_fetch'] = [];
    server.answers[seen] = 1;
    // The update brings nothing new, but the failed mark has left `unread` set, so `setSeen` tries
    // again. Its success clears `unread`, and `markSeen` then has nothing to send.
    await conversation.updateMsg();
    expect(marks()).toBe(2);
    conversation.markSeen();
    expect(marks()).toBe(2);
  });

  it('announces what others write after the first load, also if a reload brings it', async () => {
    const fetching = 'mail.message message_fetch';
    const news = () => conversation.news().flatMap((messages) => messages.map(({ id }) => id));
    server.answers[fetching] = [message(2), message(1)];
    conversation.isShown = true;
    await conversation.loadFirstMsg();
    expect(news()).toEqual([]);
    // Only ids above 2, the newest before the reload, are announced, without the user's own 5. The
    // later update finds all four known.
    server.answers[fetching] = [{ ...message(5), author_id: [70, 'Ana'] }, message(4), message(3), message(2)];
    await conversation.loadFirstMsg();
    await conversation.updateMsg();
    expect(news()).toEqual([3, 4]);
  });

  it('shows a message that the server stores after a later one, and marks each message once', async () => {
    const fetching = 'mail.message message_fetch';
    const stored = range(1, 25);
    server.answers[fetching] = ({ args: [domain] }: { args: [[string, string, number][]] }) => {
      const ids = domain.filter(([field]) => field === 'id');
      const found = stored.filter((id) => ids.every(([, sign, value]) => (sign === '>' ? id > value : id < value)));
      const page = found.sort((a, b) => b - a).slice(0, 20);
      return page.map((id) => (id === 43 ? { ...message(id), author_id: [70, 'Ana'] } : message(id)));
    };
    server.answers[seen] = 1;
    server.answers[post] = () => stored.push(43) && 43;
    conversation.isShown = true;
    await conversation.loadFirstMsg();
    // The first load gets ids 6 to 25. Updates ask again for the ten ids up to the newest, so 26
    // is found although 27 came first. After 28 to 42, the page is full, but its lowest id, 23, is
    // already below 27. No second page is needed, which makes four requests in all.
    for (const ids of [[27], [26], range(28, 42)]) {
      stored.push(...ids);
      await conversation.updateMsg();
    }
    expect(server.sentTo(fetching)).toHaveLength(4);
    expect(marks()).toBe(4);
    conversation.post('Hola');
    await vi.advanceTimersByTimeAsync(0);
    // This fetches the user's own 43, which is shown once and needs no mark: `announce` finds
    // nothing from others, so `unread` stays empty.
    await conversation.updateMsg();
    conversation.resume();
    await vi.advanceTimersByTimeAsync(0);
    expect(conversation.dataMsgs().map(({ id }) => id)).toEqual(range(6, 43));
    expect(marks()).toBe(4);
  });

  it('shows nothing above a gap when a response from before a reload arrives', async () => {
    const fetching = 'mail.message message_fetch';
    const newestFirst = (first: number, last: number) => range(first, last).reverse().map(message);
    server.answers[fetching] = newestFirst(1, 20);
    conversation.isShown = true;
    await conversation.loadFirstMsg();
    // Answers a request for what follows 20, but arrives after the reload. The list then starts at
    // 31 with older messages available, so 21 is dropped; otherwise nothing would show that 22 to
    // 30 are missing.
    const late = newestFirst(11, 21);
    server.answers[fetching] = () => new Promise((resolve) => setTimeout(() => resolve(late), 1000));
    const update = conversation.updateMsg();
    await vi.advanceTimersByTimeAsync(500);
    server.answers[fetching] = newestFirst(31, 50);
    await conversation.loadFirstMsg();
    await vi.advanceTimersByTimeAsync(500);
    await update;
    expect(conversation.dataMsgs().map(({ id }) => id)).toEqual(range(31, 50));
  });

  it('says only once that the server refuses new messages', async () => {
    conversation.isShown = true;
    await conversation.loadFirstMsg();
    server.answers['mail.message message_fetch'] = {
      error: { code: 200, message: 'Odoo Server Error', data: { exception_type: 'access_error' } },
    };
    for (let polls = 0; polls < 3; polls++) await conversation.updateMsg();
    expect(showError).toHaveBeenCalledOnce();
  });

  it('listens for new messages again as soon as messages load after an outage', async () => {
    const fetching = 'mail.message message_fetch';
    conversation.isShown = true;
    await conversation.loadFirstMsg();
    server.answers[fetching] = () => Promise.reject(new Error());
    // Not awaited, because `updateMsg` keeps retrying during the outage and its waits end only
    // when the timers advance below.
    void conversation.updateMsg();
    await vi.advanceTimersByTimeAsync(120_000);
    expect(listen).not.toHaveBeenCalled();
    server.answers[fetching] = [];
    await vi.advanceTimersByTimeAsync(10_000);
    expect(listen).toHaveBeenCalledOnce();
  });

  const about = (offer: string) =>
    `Soy Ana, por <a name="weblink" href="https://vostrel.example/${offer}">${offer}</a>`;
  const greetings = (...offers: string[]) =>
    offers.map((offer, index) => ({ id: 50 - index, author_id: [70, 'Ana'], body: `<p>${about(offer)}</p>` }));
  // Only the latest greeting counts, so the one about 'hotel' with id 50 outweighs 'tren' with 49.
  // In the last row, `replace` changes just the first '/tren', the one in the link: the texts are
  // equal, but the addresses differ.
  it.each<[string, object[], number]>([
    ['no greeting yet', [], 1],
    ['a greeting about this offer', greetings('tren'), 0],
    ['a later greeting about another offer', greetings('hotel', 'tren'), 1],
    ['a greeting about another offer of this name', [{ id: 50, body: about('tren').replace('/tren', '/tren-2') }], 1],
  ])('with %s, greets the agency as often as needed', async (_, loaded, times) => {
    server.answers[post] = 91;
    server.answers['mail.message message_fetch'] = loaded;
    // The user opens the conversation twice from the same offer.
    for (let visit = 0; visit < 2; visit++) {
      // On the second visit, a greeting sent on the first stands last with id 91, so `greet`
      // doesn't post it again.
      conversation.firstMsg = about('tren');
      await conversation.loadFirstMsg();
      await vi.advanceTimersByTimeAsync(1000);
    }
    expect(sent()).toEqual(Array(times).fill(about('tren')));
  });

  it('gives up a message after five errors of the server, but not while there is no response', async () => {
    // The seven requests without a response don't count towards the limit. The four errors and the
    // answer without an id do, so 'first' is sent 12 times.
    const lost = [() => new Promise(() => undefined), ...Array(6).fill(() => Promise.reject(new Error()))];
    const error = { error: { code: 200, message: 'Odoo Server Error', data: { exception_type: 'internal_error' } } };
    const answers = [...lost, ...Array(4).fill(() => error), () => undefined];
    server.answers[post] = () => (answers.shift() ?? (() => 12))();
    // No load is needed first, since `deliver` fetches the newest messages itself. 'second' waits
    // in the queue until 'first' is given up.
    conversation.post('first');
    conversation.post('second');
    await vi.advanceTimersByTimeAsync(180_000);
    expect(showError).toHaveBeenCalledOnce();
    expect(sent()).toEqual([...Array(12).fill('first'), 'second']);
    // Messages without an id go last, so the refused 'first' stands after 'second'.
    expect(conversation.dataMsgs().map(({ status }) => status)).toEqual(['ok', 'refused']);
  });
});
