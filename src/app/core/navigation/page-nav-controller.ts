import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router, UrlSerializer } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../../environments/environment';

/**
 * How a navigation changes the open pages. Links and the menu `open` a page; `replace` also closes the visible one.
 * `tab` shows a tab as it was left, `tabStart` closes its pages above the first one.
 */
export type NavigationKind = 'open' | 'replace' | 'tab' | 'tabStart' | 'back';

/** An open page or dialog with a form. */
export interface OpenForm {
  /** The address of the page; for a dialog, of the page below it. */
  url: string;
  /** Whether the address can also stand for another record. */
  hasSharedAddress: boolean;
  hasChanges(): boolean;
  /** Asks the user if unsaved input would be lost. */
  mayClose(): Promise<boolean>;
}

type Target = Parameters<NavController['navigateForward']>;

/** Replaces Ionic's `NavController`: records how each page is opened, and asks before it closes unsaved input. */
@Injectable({ providedIn: 'root' })
export class PageNavController extends NavController {
  private readonly navigations = inject(Router);
  readonly forms = new Set<OpenForm>();

  constructor() {
    super(inject(Platform), inject(Location), inject(UrlSerializer), inject(Router));
    this.navigations.events.subscribe((event) => {
      // When a navigation interrupts another, Ionic loses the direction and would keep pages open below the login page.
      if (event instanceof NavigationStart && toPage(event.url) === environment.loginRoute) this.setDirection('root');
    });
  }

  /** The page that the user has opened or returned to last, also while the one before it is still visible. */
  get currentPage(): HTMLElement | undefined {
    // Internal members of Ionic, as in `Tabs`.
    const { topOutlet } = this as unknown as { topOutlet?: { activatedView?: { element: HTMLElement } } };
    return topOutlet?.activatedView?.element;
  }

  override navigateForward(...[to, options]: Target): Promise<boolean> {
    return this.open(to, options, (extras) => super.navigateForward(to, extras));
  }

  /** Opens a page from the menu. Unlike Ionic's method, it closes no other pages. */
  override navigateRoot(...[to, options]: Target): Promise<boolean> {
    return this.open(to, options, (extras) => super.navigateRoot(to, extras));
  }

  override async navigateBack(...[to, options]: Target): Promise<boolean> {
    const page = toPage(this.navigations.url);
    return (await this.mayClose((url) => url === page)) && super.navigateBack(to, withKind('back', options));
  }

  /**
   * Shows a page that is already open, or opens the first page of a tab. Not animated: Ionic's backward animation would
   * leave the previous page invisible, although that stays open.
   */
  showTab(url: string): Promise<boolean> {
    return super.navigateRoot(url, withKind('tab'));
  }

  /** Shows the first page of a tab and closes the pages that were opened above it. */
  async showTabStart(tab: string): Promise<boolean> {
    const mayClose = await this.mayClose((url) => toTab(url) === tab);
    return mayClose && super.navigateRoot(`/app/${tab}`, withKind('tabStart'));
  }

  /** Whether the page at the address `page`, or any open page, has unsaved input. */
  hasChanges(page?: string): boolean {
    return [...this.forms].some((form) => form.hasChanges() && (!page || form.url === page));
  }

  /** Whether the visible page has unsaved input. */
  isEditing(): boolean {
    return this.hasChanges(toPage(this.navigations.url));
  }

  /**
   * Whether the forms at the addresses that `isClosing` selects may be closed. Asks only once, as the caller closes them.
   * If the user declines, shows one that stays open.
   */
  async mayClose(isClosing: (url: string) => boolean = () => true): Promise<boolean> {
    const forms = [...this.forms].filter(({ url, hasChanges }) => hasChanges() && isClosing(url));
    const form = forms.at(0);
    if (!form || (await form.mayClose())) {
      forms.forEach((closed) => this.forms.delete(closed));
      return true;
    }
    if (form.url !== toPage(this.navigations.url)) await this.showTab(form.url);
    return false;
  }

  /**
   * Creates the page anew, even if it is already open in the background. Only a form with unsaved input is shown as it
   * is. If its address can also stand for another record, asks whether to lose the input.
   */
  private async open(to: Target[0], options: Target[1] = {}, navigate: (extras: Target[1]) => Promise<boolean>) {
    const { replaceUrl, ...extras } = options;
    const page = toPage(String(Array.isArray(to) ? this.navigations.createUrlTree(to) : to));
    if (page !== toPage(this.navigations.url)) {
      const isKept = (form: OpenForm) => form.url === page && !form.hasSharedAddress && form.hasChanges();
      if ([...this.forms].some(isKept)) return this.showTab(page);
      if (!(await this.mayClose((url) => url === page))) return false;
    }
    return navigate(withKind(replaceUrl ? 'replace' : 'open', extras));
  }
}

const withKind = (info: NavigationKind, options?: Target[1]): Target[1] => ({ ...options, info });

/** Removes query and fragment: a social network's tracking parameter doesn't make an address another page. */
export const toPage = (url: string) => url.split(/[?#]/)[0];

/** Returns "lodging" for "/app/lodging/lodging-view/5". */
export const toTab = (page: string) => page.split('/')[2];
