import { inject, Injectable, signal, WritableSignal } from '@angular/core';
import { skip } from 'rxjs';
import { isPhone } from '../device/app';
import { UserService } from './user-service';
import { LocalConfigService } from '../settings/local-config-service';
import { OdooService } from '../server/odoo-service';
import { isRefusal } from '../server/server-error';

/**
 * Pictures of people, and the small ones of products, which the back office also shows of unpublished products. The news
 * contain addresses that people write: one with such a path in its query, or with "..%2f", could be any other request.
 */
const needsSession =
  /^https?:\/\/[^/]+(\/web\/image\/(res\.partner\/|product\.\w+\/\d+\/image_(small|medium))[\w/-]*(\?.*)?)$/;
/** An iPhone opens four connections to a server, and the pages need the others. */
const maxDownloads = 2;
/** An element with this URL fails to load without a request, and shows its placeholder. */
const noPicture = 'data:,';

interface Picture {
  address: string;
  path: string;
  /** Undefined until the first download has ended. After a failure other than a refusal, the address on the server. */
  url: WritableSignal<string | undefined>;
  /** False from the start of a download, unless it fails. */
  isMissing: boolean;
  /** The number of logins when the server refused the picture. */
  refusedAt?: number;
}

/**
 * Gives the URLs under which elements can show pictures of the server. In a browser these are the server's own. On a
 * phone the server is a foreign site to the app, so elements load pictures without the session. Pictures that need one
 * are downloaded there like other data, and kept until the user changes.
 */
@Injectable({ providedIn: 'root' })
export class SessionPictures {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly users = inject(UserService);

  /** By address. */
  private readonly pictures = new Map<string, Picture>();
  private waiting: { picture: Picture; isOnScreen: () => boolean }[] = [];
  private downloads = 0;
  /** The user whose pictures are kept. */
  private owner = this.odoo.getContext().uid;
  /** Counts the opened pages. */
  private readonly pages = signal(0);

  constructor() {
    if (!isPhone()) return;
    this.users
      .getUserState()
      .pipe(skip(1))
      .subscribe((isSignedIn) => {
        const { uid } = this.odoo.getContext();
        if (isSignedIn ? uid !== this.owner : !this.localConfig.isLogin()) this.forget();
        this.owner = uid;
      });
    // Ionic's event doesn't bubble.
    document.addEventListener('ionViewWillEnter', () => this.pages.update((count) => count + 1), true);
  }

  /**
   * The URL is undefined while the picture is downloaded. Pictures on the screen are downloaded first. Call this in a
   * `computed`, so that a failed download is repeated.
   */
  getURL(address: string, isOnScreen = () => true): () => string | undefined {
    const path = isPhone() && needsSession.exec(address)?.[1];
    if (!path) return () => address;
    // A failed download is repeated after a login and, unless the server refused the picture, when a page opens.
    const logins = this.users.logins();
    this.pages();
    let picture = this.pictures.get(address);
    if (!picture) {
      if (!this.localConfig.isLogin()) return () => address;
      picture = { address, path, url: signal(undefined), isMissing: true };
      this.pictures.set(address, picture);
    }
    if (picture.isMissing && picture.refusedAt !== logins) {
      this.waiting.push({ picture, isOnScreen });
      // By then, the elements of the whole page have their places.
      queueMicrotask(() => void this.download());
    }
    return picture.url;
  }

  private async download(): Promise<void> {
    if (this.downloads === maxDownloads) return;
    const next = this.waiting.find(({ isOnScreen }) => isOnScreen()) ?? this.waiting[0];
    if (!next) return;
    const { picture } = next;
    this.waiting = this.waiting.filter((other) => other.picture !== picture);
    picture.isMissing = false;
    this.downloads++;
    const logins = this.users.logins();
    const file = await this.odoo.getPicture(picture.path).catch((error) => error);
    this.downloads--;
    const isPicture = file instanceof Blob && file.type.startsWith('image/');
    const isPage = file instanceof Blob && file.type.startsWith('text/html');
    // Without HTTPS, a web page may be the login page of a public Wi-Fi.
    const isRefused =
      isRefusal(file) ||
      /^HTTP 40[0-4]/.test(Object(file).statusText) ||
      (isPage && picture.address.startsWith('https:'));
    // Otherwise the user has changed.
    if (this.pictures.get(picture.address) === picture) {
      if (!isPicture && logins !== this.users.logins()) this.waiting.push(next);
      else {
        picture.isMissing = !isPicture;
        picture.refusedAt = isRefused ? logins : undefined;
        picture.url.set(isPicture ? URL.createObjectURL(file) : isRefused ? noPicture : picture.address);
      }
    }
    void this.download();
  }

  private forget(): void {
    for (const { url } of this.pictures.values()) URL.revokeObjectURL(url() ?? '');
    this.pictures.clear();
    this.waiting = [];
  }
}
