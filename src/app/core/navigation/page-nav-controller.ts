import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router, UrlSerializer } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../../environments/environment';

/** How a page is reached. `open` also stands for the menu, `replace` closes the page on show. */
export type Way = 'open' | 'replace' | 'tab' | 'back';

/** An open page or dialog in which something can be written. */
export interface OpenForm {
  /** The address of the page, or of the one below the dialog. */
  url: string;
  isBusy(): boolean;
  hasChanges(): boolean;
  /** Asks the user, if something would be lost. */
  mayClose(): Promise<boolean>;
}

type Target = Parameters<NavController['navigateForward']>;

/** The kit's navigation, which the app provides in its place: it also tells how a page is reached, and closes no form unasked. */
@Injectable({ providedIn: 'root' })
export class PageNavController extends NavController {
  private readonly navigations = inject(Router);
  readonly forms = new Set<OpenForm>();

  constructor() {
    super(inject(Platform), inject(Location), inject(UrlSerializer), inject(Router));
    this.navigations.events.subscribe((event) => {
      // The kit forgets the direction when one navigation overtakes another. The login page must not keep those below.
      if (event instanceof NavigationStart && toPage(event.url) === environment.loginRoute) this.setDirection('root');
    });
  }

  override navigateForward(...[to, options]: Target): Promise<boolean> {
    return this.open(to, options, (extras) => super.navigateForward(to, extras));
  }

  override navigateRoot(...[to, options]: Target): Promise<boolean> {
    return this.open(to, options, (extras) => super.navigateRoot(to, extras));
  }

  override async navigateBack(...[to, options]: Target): Promise<boolean> {
    return (await this.mayClose(toPage(this.navigations.url))) && super.navigateBack(to, withWay('back', options));
  }

  /**
   * Shows a page that is open already, or opens the first one of its tab. Without an animation: the kit's backward one
   * would leave the page before invisible, which stays open.
   */
  showTab(url: string): Promise<boolean> {
    return super.navigateRoot(url, withWay('tab'));
  }

  /** Whether closing all pages would lose something. */
  hasChanges(): boolean {
    return [...this.forms].some((form) => form.hasChanges());
  }

  /** Whether a form may be closed, or all of them. One that is to stay is shown. */
  async mayClose(page?: string): Promise<boolean> {
    const forms = [...this.forms].filter(({ url, hasChanges }) => hasChanges() && (!page || page === url));
    const form = forms.find(({ isBusy }) => isBusy()) ?? forms.at(0);
    if (!form || (await form.mayClose())) return true;
    if (form.url !== toPage(this.navigations.url)) await this.showTab(form.url);
    return false;
  }

  /** A page that is open already is closed, and opened anew. */
  private async open(to: Target[0], options: Target[1] = {}, navigate: (extras: Target[1]) => Promise<boolean>) {
    const { replaceUrl, ...extras } = options;
    const page = toPage(String(Array.isArray(to) ? this.navigations.createUrlTree(to) : to));
    const isOnShow = page === toPage(this.navigations.url);
    return (isOnShow || (await this.mayClose(page))) && navigate(withWay(replaceUrl ? 'replace' : 'open', extras));
  }
}

/** The way travels with the navigation itself. */
const withWay = (info: Way, options?: Target[1]): Target[1] => ({ ...options, info });

/** What stands behind the address, such as the mark of a social network, makes no other page of it. */
export const toPage = (url: string) => url.split(/[?#]/)[0];
