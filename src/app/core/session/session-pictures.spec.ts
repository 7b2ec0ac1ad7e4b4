/*
 * Checks how `SessionPictures` downloads, keeps and forgets pictures on a simulated phone. Each
 * download stays open until a test calls its function in `end`, so the tests decide the order of
 * the answers and can look at what is shown in between. Created object URLs are listed in `blobs`
 * until they are revoked, and `downloads` reads the ids back from the requests that reached the
 * fake server. A test therefore asks, settles, ends a download, settles again and then compares.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { DeviceHttp } from '../device/http';
import { PictureService } from '../device/picture-service';
import { UserService } from './user-service';
import { LocalConfigService } from '../settings/local-config-service';
import { FakeServer } from '../server/fake-server';
import { OdooService } from '../server/odoo-service';
import { SessionPictures } from './session-pictures';

describe('SessionPictures on a phone', () => {
  const path = (id: number) => `/web/image/res.partner/${id}/image`;
  let server: FakeServer;
  /** Ends the download of a picture; without a response it fails. */
  let end: Record<string, (response?: unknown) => void>;
  let blobs: string[];
  let users: UserService;
  let pictures: SessionPictures;

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    localStorage.clear();
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    blobs = [];
    let count = 0;
    // `push` returns the new length, so one less is the index of the URL just added. The counter
    // never goes back, so 'blob:1' is the first picture created in a test, even after others were
    // revoked.
    URL.createObjectURL = () => blobs[blobs.push(`blob:${++count}`) - 1];
    URL.revokeObjectURL = (url) => void (blobs = blobs.filter((blob) => blob !== url));

    server = new FakeServer();
    end = {};
    // A repeated download of the same picture replaces its function in `end`, so a test has to
    // settle before it ends the repetition.
    for (const id of [1, 2, 3, 4, 5]) {
      server.answers[path(id)] = () => new Promise((resolve) => (end[id] = resolve));
    }
    server.answers['/web/session/app/authenticate'] = { uid: 7, session_id: 'mine', user_context: { uid: 7 } };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DeviceHttp, useValue: server },
        { provide: NavController, useValue: {} },
      ],
    });
    users = TestBed.inject(UserService);
    pictures = TestBed.inject(SessionPictures);
    // `logIn` is declared further down, which works because this callback runs only after the
    // whole `describe` body.
    await logIn();
    TestBed.inject(LocalConfigService).setPass('secret');
  });

  afterEach(() => vi.restoreAllMocks());

  const logIn = () => users.login(location.origin, 'ana', 'secret', '1');
  const file = new Blob(['photo'], { type: 'image/png' });
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  const address = (id: number) => location.origin + path(id);
  /** Asks for a picture and returns what its element shows. */
  const ask = (id: number, isOnScreen = () => true, protocol = 'http:') => {
    // `getURL` returns a signal, hence the two calls below: the outer one gets the signal, the
    // inner one its value. The computed value calls `getURL` again only when something it depends
    // on has changed, such as a login.
    const url = computed(() => pictures.getURL(address(id).replace('http:', protocol), isOnScreen));
    // Reading the value starts the request. Without this line nothing would be downloaded until
    // the test looks at the result.
    url();
    return () => url()();
  };
  const downloads = () =>
    server.requests
      .filter(({ route }) => route.startsWith('/web/image'))
      .map(({ route }) => Number(route.split('/')[4]));

  it('downloads each picture once, two at a time, and those on the screen first', async () => {
    let scrolled = false;
    // Picture 3 is off the screen until `scrolled` is set, and picture 1 is asked for twice. When
    // the first download ends, 4 therefore overtakes 3; once 3 is visible, it goes before 5, which
    // was asked for later.
    const shown = [1, 2, 3, 4, 1].map((id) => ask(id, () => id !== 3 || scrolled));
    await settle();
    expect(downloads()).toEqual([1, 2]);
    end[1](file);
    await settle();
    expect(downloads()).toEqual([1, 2, 4]);
    ask(5);
    scrolled = true;
    end[2](file);
    await settle();
    expect(downloads()).toEqual([1, 2, 4, 3]);
    // The list follows the order of the requests 1, 2, 3, 4, 1: both elements with picture 1 share
    // one URL, while 3 and 4 are still loading.
    expect(shown.map((url) => url())).toEqual(['blob:1', 'blob:2', undefined, undefined, 'blob:1']);
    ask(1);
    end[3](file);
    end[4](file);
    await settle();
    expect(downloads()).toEqual([1, 2, 4, 3, 5]);
  });

  const webPage = new Blob(['<html>'], { type: 'text/html' });
  it.each([
    ['a lost connection', 'a page opens', 'http:', () => Promise.reject(new Error())],
    ['the login page of a public Wi-Fi', 'a page opens', 'http:', () => webPage],
    ['an error of the server', 'a page opens', 'http:', () => undefined],
    ['a refusal', 'the next login', 'http:', () => ({ error: { data: { exception_type: 'access_error' } } })],
    ["the server's own login page", 'the next login', 'https:', () => webPage],
  ])('after %s, repeats a download only when %s', async (_answer, event, protocol, respond) => {
    // The cases differ in whether the server itself has said no. Such an answer holds until the
    // next login, whereas after the other failures the next page tries again. A web page counts as
    // the server's own answer only over https.
    const isRefused = event === 'the next login';
    const url = ask(1, undefined, protocol);
    await settle();
    end[1](respond());
    await settle();
    // After a refusal the element gets an empty data URL, so it requests nothing. After other
    // failures it gets the plain address.
    expect(url()).toBe(isRefused ? 'data:,' : address(1));
    await settle();
    expect(downloads()).toEqual([1]);

    document.body.dispatchEvent(new Event('ionViewWillEnter'));
    // Reading again after the event is what lets the computed value ask for the picture once more,
    // as an element on the new page would.
    url();
    await settle();
    expect(downloads()).toEqual(isRefused ? [1] : [1, 1]);
    await logIn();
    url();
    await settle();
    end[1](file);
    await settle();
    // In each case one successful download is enough to show the picture, and it is the first
    // object URL, so the failed answers have created none.
    expect(url()).toBe('blob:1');
  });

  it('repeats a download that still used the old session when it was renewed', async () => {
    const url = ask(1);
    await settle();
    await logIn();
    // The download began before the second login and now fails. It has to start again by itself,
    // without a page opening, and the following `settle` gives the repetition time to put its own
    // function into `end`.
    end[1]();
    await settle();
    end[1](file);
    await settle();
    expect(url()).toBe('blob:1');
  });

  it('downloads the small pictures of products too, which phones request in another size', () => {
    vi.stubGlobal('devicePixelRatio', 3);
    const url = TestBed.inject(PictureService).getImageURL(5, 'product.product', 'image_small', 48, 48);
    // Undefined means that the address was accepted and the picture is still loading. An address
    // that isn't accepted would come back unchanged.
    expect(pictures.getURL(url)()).toBeUndefined();
    vi.unstubAllGlobals();
  });

  // The first address has a picture's path only in its query. In the second, `%2f` is an encoded
  // slash, and three steps up from '/web/image/res.partner/' lead to '/website/lang/es_ES', which
  // is no picture.
  it.each([`/web/image/1?x=${path(1)}`, '/web/image/res.partner/..%2f..%2f..%2fwebsite/lang/es_ES'])(
    'never sends the session to %s, which somebody could write into the news',
    async (written) => {
      const foreign = location.origin + written;
      // The address comes back unchanged at once, and the empty list of downloads shows that no
      // request was made with the session.
      expect(pictures.getURL(foreign)()).toBe(foreign);
      await settle();
      expect(downloads()).toEqual([]);
    },
  );

  it('forgets the pictures at a logout, also one that arrives later', async () => {
    ask(1);
    ask(2);
    await settle();
    end[1](file);
    await settle();
    expect(blobs).toHaveLength(1);
    await users.logout(TestBed.inject(OdooService));
    // This download began before the logout. Its picture must not remain in `blobs`, or the next
    // user of the phone could still be shown it.
    end[2](file);
    await settle();
    expect(blobs).toEqual([]);
    expect(ask(1)()).toBe(address(1));
  });
});
