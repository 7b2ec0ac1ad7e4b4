import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import {
  GuardsCheckEnd,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
  UrlSerializer,
} from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { filter, first, firstValueFrom, map } from 'rxjs';
import { LoadingService } from '../dialogs/loading-service';
import { closeDialogs } from '../dialogs/open-dialog';

/** The browser's history, where it tells of it. */
interface BrowserHistory {
  currentEntry: { index: number } | null;
  entries(): { url: string | null; sameDocument: boolean }[];
}

/**
 * The kit's navigation, in place of which the app provides it. It also tells the navigations that open a page from
 * those that return to one as it was left: steps back and changes of the tab.
 */
@Injectable({ providedIn: 'root' })
export class PageNavController extends NavController {
  isReturning = false;
  /** Whether the page on show is given up, by a step back or from the menu. */
  isLeaving = false;
  /** The pages that were given up so. The kit may keep them, but their tab leads there no more. */
  readonly closed = new Set<string>();
  /** The pages in which something may be written. */
  readonly forms = new Set<{ url: string; hasChanges(): boolean; ask(): Promise<boolean> }>();
  /** Those of them that were left all the same, or whose purpose is reached. */
  readonly givenUp = new Set<string>();
  /** Whether the page on show begins anew: a form does so only when what was written in it is given up. */
  isOpening = true;
  private isInHistory = false;
  /** Its own buttons lead on though a dialog lies over the page. */
  isByBrowser = false;
  /** Whether the browser's Forward leads on, where the browser tells of it. */
  isForward = false;
  /** Of the way to the page on show. */
  private wayLength = 0;
  private willReturn = false;
  private willLeave = false;
  private readonly navigations = inject(Router);
  private readonly loading = inject(LoadingService);
  private step?: Promise<boolean>;

  constructor() {
    super(inject(Platform), inject(Location), inject(UrlSerializer), inject(Router));
    this.navigations.events.subscribe((event) => {
      // What the page still waits for would lock the one before.
      if (event instanceof GuardsCheckEnd && event.shouldActivate && this.isByBrowser) void this.loading.hide();
      if (event instanceof NavigationEnd) {
        const { urlAfterRedirects: url } = event;
        const isGivenUp = this.givenUp.delete(url);
        this.isOpening = this.getWritten((form) => form === url).length ? isGivenUp : !this.isReturning;
        this.wayLength = this.getWay().length;
        if (this.isByBrowser) void closeDialogs('backdrop');
      }
      // The page has stayed.
      if (event instanceof NavigationCancel) {
        this.closed.delete(this.navigations.url);
        this.givenUp.delete(this.navigations.url);
      }
      if (!(event instanceof NavigationStart)) return;
      const isStep = event.navigationTrigger === 'popstate';
      this.isForward = isStep && this.getWay().length > this.wayLength;
      this.isInHistory = !!event.restoredState;
      this.isByBrowser = isStep && !this.willReturn;
      this.isReturning = this.willReturn || isStep;
      this.isLeaving = this.willLeave || this.isByBrowser;
      this.willReturn = this.willLeave = false;
      if (this.isLeaving) this.closed.add(this.navigations.url);
      else this.closed.delete(this.navigations.url);
    });
  }

  override setDirection(...args: Parameters<NavController['setDirection']>): void {
    super.setDirection(...args);
    const [direction, , animationDirection] = args;
    // The tab bar asks for the backward animation, whichever way the tabs lie.
    this.willReturn = direction === 'back' || animationDirection === 'back';
    this.willLeave = direction === 'back' || (direction === 'root' && animationDirection !== 'back');
  }

  override async navigateRoot(...args: Parameters<NavController['navigateRoot']>): Promise<boolean> {
    return (await this.mayEnter(args[0])) && super.navigateRoot(...args);
  }

  override async navigateForward(...args: Parameters<NavController['navigateForward']>): Promise<boolean> {
    return (await this.mayEnter(args[0])) && super.navigateForward(...args);
  }

  /** The kit drops the other pages of the area. Only the one on show would be asked whether it may go. */
  private mayEnter(to: Parameters<NavController['navigateRoot']>[0]): Promise<boolean> {
    const target = String(Array.isArray(to) ? this.navigations.createUrlTree(to) : to);
    return this.mayDrop((url) => ![target, this.navigations.url].includes(url) && toArea(url) === toArea(target));
  }

  /** Whether these pages may go with what is written in them; else shows the one that is to stay. */
  async mayDrop(goes: (url: string) => boolean = () => true): Promise<boolean> {
    const forms = this.getWritten((url) => goes(url) && !this.givenUp.has(url));
    // One question is for all.
    if (!forms.length || (await forms[0].ask())) return true;
    const isOnShow = forms.some(({ url }) => toArea(url) === toArea(this.navigations.url));
    if (!isOnShow) await this.uncover(forms[0].url);
    return false;
  }

  private getWritten(isMeant: (url: string) => boolean) {
    return [...this.forms].filter((form) => isMeant(form.url) && form.hasChanges());
  }

  /** Shows a page again that another tab covers, by the browser's own steps where it tells of them. */
  private async uncover(url: string): Promise<void> {
    const way = this.getWay();
    const index = way.lastIndexOf(toAddress(url));
    if (index === -1) {
      await super.navigateRoot(url, { animationDirection: 'back' });
      return;
    }
    this.setDirection('root', true, 'back');
    history.go(index + 1 - way.length);
  }

  /** Where the browser's own step back leads there too, it is taken: its button would lead forward again. */
  override navigateBack(...args: Parameters<NavController['navigateBack']>): Promise<boolean> {
    return this.isBeforeInBrowser(args[0]) ? (this.step ??= this.stepBack()) : super.navigateBack(...args);
  }

  /** Opens a page as if from `before`, an earlier one: no way back leads into those since, not even the browser's own. */
  async openFrom(before: string, url: string, state: object): Promise<void> {
    const way = this.getWay();
    const index = way.lastIndexOf(toAddress(before));
    const steps = way.length - 1 - index;
    if (index === -1 || !steps) {
      await this.navigateForward(url, { state, replaceUrl: !!steps });
      return;
    }
    await new Promise<unknown>((resolve) => {
      // The router follows the browser, and is called off before it shows the page there.
      const start = this.navigations.events.pipe(first((event) => event instanceof NavigationStart));
      start.subscribe(() => resolve(super.navigateForward(url, { state })));
      history.go(-steps);
    });
  }

  /** Whether the browser's Forward is about to open a page again that was given up. */
  isStepForward(url: string): boolean {
    return this.isForward && this.closed.has(url);
  }

  /** The kit takes each step through the browser's history for a replacement of the newest page, and drops that. */
  override consumeTransition(): ReturnType<NavController['consumeTransition']> {
    const navigation = this.navigations.currentNavigation();
    if (navigation && this.isInHistory) navigation.extras.replaceUrl = false;
    return super.consumeTransition();
  }

  private isBeforeInBrowser(url: unknown): boolean {
    return typeof url === 'string' && this.getWay().at(-2) === toAddress(url);
  }

  /**
   * The addresses that the browser's own Back leads through, and the one on show; null in place of those from before the
   * app was started, which would start it anew.
   */
  private getWay(): (string | null)[] {
    const { navigation } = globalThis as { navigation?: BrowserHistory };
    const length = (navigation?.currentEntry?.index ?? -1) + 1;
    return (navigation?.entries() ?? []).slice(0, length).map(({ url, sameDocument }) => (sameDocument ? url : null));
  }

  private async stepBack(): Promise<boolean> {
    const ends = [NavigationEnd, NavigationCancel, NavigationError, NavigationSkipped];
    const end = this.navigations.events.pipe(
      filter((event) => ends.some((kind) => event instanceof kind)),
      map((event) => event instanceof NavigationEnd),
    );
    this.back();
    const isDone = await firstValueFrom(end);
    this.step = undefined;
    return isDone;
  }
}

/**
 * "sales" of "/app/sales/leads". Flights have an area of their own, else a look at the reserved one from the checkout,
 * which is a page of transport, would drop the form with its passengers.
 */
export const toArea = (url: string) => (url.startsWith('/app/transport/flight') ? 'flight' : url.split('/')[2]);

const toAddress = (url: string) => new URL(url, document.baseURI).href;
