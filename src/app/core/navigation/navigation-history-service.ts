import { inject, Injectable, signal } from '@angular/core';
import { NavigationEnd, ResolveEnd, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { merge, Subject } from 'rxjs';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { NavigationKind, PageNavController, toPage, toTab } from './page-nav-controller';

/** Limits the memory that open pages use. */
const mostPages = 30;

/** Keeps the list of open pages, which decides where Back and the tabs lead. */
@Injectable({ providedIn: 'root' })
export class NavigationHistoryService {
  private readonly navController = inject(PageNavController);
  private readonly loading = inject(LoadingService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  /** Emits when the user taps on a tab, even if its page is visible already. */
  readonly tabTaps = new Subject<void>();
  /** The addresses of the open pages; the last one is visible. */
  private readonly navigationProccess = signal<readonly string[]>([]);

  constructor() {
    this.router.events.subscribe((event) => {
      // The overlay of the page that the user leaves. The next page, which is created now, may show its own. After a swipe
      // back, the page below has already shown it.
      if (event instanceof ResolveEnd && this.navigationKind !== 'back') void this.loading.hideForPage();
      if (event instanceof NavigationEnd)
        this.navigationProccess.set(this.getPagesWith(toPage(event.urlAfterRedirects)));
    });
  }

  /** How the current navigation, or else the last one, was started. */
  get navigationKind(): NavigationKind {
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    return (navigation?.extras.info as NavigationKind | undefined) ?? 'open';
  }

  /** The list of open pages after the current navigation has opened `route`. */
  getPagesWith(route: string): readonly string[] {
    const { navigationKind: kind } = this;
    // Pages of the previous user must not be reachable after a new login.
    if (route === environment.loginRoute) return [route];
    const open = this.navigationProccess();
    const isOfTab = (page: string) => toTab(page) === toTab(route);
    const isClosed = (page: string, at: number) =>
      // Going back to a page without the tab bar would close all pages that have it, even with unsaved input.
      (['tab', 'tabStart'].includes(kind) && !page.startsWith('/app/')) ||
      (kind === 'tabStart' && isOfTab(page) && at > open.indexOf(route)) ||
      (['back', 'replace'].includes(kind) && at === open.length - 1);
    const others = open.filter((page, at) => page !== route && !isClosed(page, at));
    // A chosen tab moves to the end with all its pages, so that Back leads through them first.
    const isMoved = (page: string) => kind === 'tab' && isOfTab(page);
    const pages = [...others.filter((page) => !isMoved(page)), ...others.filter(isMoved), route];
    return this.limit(pages);
  }

  /** Closes the oldest pages above the limit, except the home page and forms with unsaved input. */
  private limit(pages: string[]): string[] {
    const unsaved = [...this.navController.forms].filter((form) => form.hasChanges()).map(({ url }) => url);
    const isSpare = (page: string) => page !== environment.homeRoute && !unsaved.includes(page);
    const closed = pages
      .slice(0, -1)
      .filter(isSpare)
      .slice(0, Math.max(0, pages.length - mostPages));
    return pages.filter((page) => !closed.includes(page));
  }

  /** The newest open page of a tab. */
  getLastOf(tab: string): string | undefined {
    return this.navigationProccess()
      .filter((page) => toTab(page) === tab)
      .at(-1);
  }

  /** The page that Back leads to, or several steps back. Never leads past the home page. */
  getDefaultHref(steps = 1): string {
    const pages = this.navigationProccess();
    const home = pages.lastIndexOf(environment.homeRoute);
    return pages.slice(Math.max(0, home)).at(-1 - steps) ?? environment.homeRoute;
  }

  /** Resolves with true when the page has closed. Unsaved input can keep it open. */
  onClick_BeforePage(): Promise<boolean> {
    void this.loading.hideForPage();
    return this.navController.navigateBack(this.getDefaultHref());
  }

  /** Closes the pages between `route` and the visible page, even with unsaved input. */
  closePagesAfter(route: string): void {
    this.navigationProccess.update((pages) =>
      pages.filter((_page, at) => at <= pages.indexOf(route) || at === pages.length - 1),
    );
  }

  /** Runs `work` and resolves with its result, or with undefined if the user has left the page meanwhile. */
  async whileHere<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
    const page = this.router.lastSuccessfulNavigation()?.id;
    const answer = await work();
    return this.router.lastSuccessfulNavigation()?.id === page ? answer : undefined;
  }

  /**
   * Shows the loading overlay while `work` loads the data of the next page. Resolves with undefined if the user presses
   * Back or taps on a tab meanwhile, which by itself may only close the overlay.
   */
  async prepare<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
    let isCancelled = false;
    const presses = merge(this.platform.backButton, this.tabTaps).subscribe(() => (isCancelled = true));
    const answer = await this.whileHere(() => this.loading.during(work));
    presses.unsubscribe();
    return isCancelled ? undefined : answer;
  }

  /** Goes back when `work` resolves with true, unless the user has left the page meanwhile. */
  async leaveAfter(work: () => Promise<boolean>): Promise<void> {
    if (await this.whileHere(work)) void this.onClick_BeforePage();
  }
}
