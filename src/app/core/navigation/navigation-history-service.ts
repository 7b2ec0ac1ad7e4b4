import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { PageNavController, toPage, Way } from './page-nav-controller';

/** More open pages than this would take too much of a phone's memory. */
const mostPages = 30;

/** Holds the open pages. Everything that depends on how the user came to a page is read off this list. */
@Injectable({ providedIn: 'root' })
export class NavigationHistoryService {
  private readonly navController = inject(PageNavController);
  private readonly loading = inject(LoadingService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  /** The addresses of the open pages. The last one is on show. */
  private navigationProccess: readonly string[] = [];

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.navigationProccess = this.getPagesWith(toPage(event.urlAfterRedirects));
    });
  }

  /** How the page was reached that is on show, or about to be. */
  get way(): Way {
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    return (navigation?.extras.info as Way | undefined) ?? 'open';
  }

  /** The open pages once the current navigation has shown `route`. */
  getPagesWith(route: string): readonly string[] {
    const { way } = this;
    // Whoever signs in next may be somebody else.
    if (route === environment.loginRoute) return [route];
    const open = way === 'back' || way === 'replace' ? this.navigationProccess.slice(0, -1) : this.navigationProccess;
    const others = open.filter((page) => page !== route);
    const isOfTab = (page: string) => way === 'tab' && toTab(page) === toTab(route);
    const pages = [...others.filter((page) => !isOfTab(page)), ...others.filter(isOfTab), route];
    return this.limit(pages);
  }

  /** Closes the oldest pages when there are too many, but none in which something is written. */
  private limit(pages: string[]): string[] {
    const written = [...this.navController.forms].filter((form) => form.hasChanges()).map(({ url }) => url);
    const isSpare = (page: string) => page !== environment.homeRoute && !written.includes(page);
    const closed = pages
      .slice(0, -1)
      .filter(isSpare)
      .slice(0, Math.max(0, pages.length - mostPages));
    return pages.filter((page) => !closed.includes(page));
  }

  /** The newest open page of a tab. */
  getLastOf(tab: string): string | undefined {
    return this.navigationProccess.filter((page) => toTab(page) === tab).at(-1);
  }

  /** Where Back leads, or several steps of it. Home has no page before it. */
  getDefaultHref(steps = 1): string {
    const home = this.navigationProccess.lastIndexOf(environment.homeRoute);
    return this.navigationProccess.slice(Math.max(0, home)).at(-1 - steps) ?? environment.homeRoute;
  }

  onClick_BeforePage(): void {
    void this.navController.navigateBack(this.getDefaultHref());
  }

  /** Closes the pages between this one and the page on show, with what is written there. */
  forgetSince(route: string): void {
    const index = this.navigationProccess.indexOf(route);
    this.navigationProccess = this.navigationProccess.filter(
      (_page, at, { length }) => at <= index || at === length - 1,
    );
  }

  /** Answers what `work` does, for a page that goes on with it; undefined when the user has gone on before. */
  async whileHere<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
    const page = this.router.lastSuccessfulNavigation()?.id;
    const answer = await work();
    return this.router.lastSuccessfulNavigation()?.id === page ? answer : undefined;
  }

  /**
   * Covers the page while `work` asks for what the next one is opened with. Back calls that off, though it does no more
   * than close the picture of waiting.
   */
  async prepare<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
    let isCalledOff = false;
    const presses = this.platform.backButton.subscribe(() => (isCalledOff = true));
    const answer = await this.whileHere(() => this.loading.during(work));
    presses.unsubscribe();
    return isCalledOff ? undefined : answer;
  }

  /** Steps back when `work` answers that it is done, unless the page has been left meanwhile. */
  async leaveAfter(work: () => Promise<boolean | undefined>): Promise<void> {
    if (await this.whileHere(work)) this.onClick_BeforePage();
  }
}

/** "lodging" of "/app/lodging/lodging-view/5". */
const toTab = (page: string) => page.split('/')[2];
