import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { PageNavController } from './page-nav-controller';

/** The routes that led to the page on show, each once: going back to one of them forgets those after it. */
@Injectable({ providedIn: 'root' })
export class NavigationHistoryService {
  private readonly navController = inject(PageNavController);
  private readonly loading = inject(LoadingService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private navigationProccess: string[] = [];
  /** What each address was last opened with: a step back may have to build its page anew. */
  readonly states = new Map<string, unknown>();
  /** What was on show there in the end, where a page can go on to something else. */
  readonly left = new Map<string, unknown>();
  /** What led to each page since the tab or the menu: it comes along when one returns to the page. */
  private readonly ways = new Map<string, string[]>();

  clearHistory(): void {
    this.navigationProccess = [];
    this.states.clear();
    this.left.clear();
    this.ways.clear();
  }

  /** Nothing leads back from the home page. */
  goHome(): void {
    this.navigationProccess = [];
    this.states.clear();
  }

  /** Records a page that lies over those of other tabs now, with those of the pages before it that come along. */
  showAbove(route: string, comesAlong: (page: string) => boolean = () => true): void {
    const way = (this.ways.get(route) ?? []).filter(comesAlong);
    const own = [...way, route];
    const isOther = (page: string) => !own.includes(page) && !this.ways.get(page)?.includes(route);
    this.navigationProccess = [...this.navigationProccess.filter(isOther), ...own];
    this.ways.set(route, way);
  }

  setDefaultHref(route: string): void {
    const index = this.navigationProccess.indexOf(route);
    if (index !== -1) {
      this.navigationProccess.length = index + 1;
      return;
    }
    const before = this.navigationProccess.at(-1);
    this.ways.set(route, before ? [...(this.ways.get(before) ?? []), before] : []);
    this.navigationProccess.push(route);
  }

  /** Gives up the page on show for an earlier one, and what lies between them. */
  stepBack(route: string): void {
    if (this.navigationProccess.includes(route)) this.setDefaultHref(route);
    else this.removeLast();
  }

  /** Where a step back leads, or several. */
  getDefaultHref(steps = 1): string {
    return this.navigationProccess.at(-1 - steps) ?? environment.homeRoute;
  }

  onClick_BeforePage(): void {
    void this.navController.navigateBack(this.getDefaultHref());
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

  /** Leaves nothing between a route and the page on show, nor what is written there. */
  forgetSince(route: string): void {
    const index = this.navigationProccess.indexOf(route);
    for (const page of this.navigationProccess.slice(index + 1, -1)) {
      this.forget(page);
      this.navController.givenUp.add(page);
    }
  }

  forget(route: string): void {
    const isOther = (page: string) => page !== route;
    this.navigationProccess = this.navigationProccess.filter(isOther);
    this.ways.forEach((way, page) => this.ways.set(page, way.filter(isOther)));
  }

  removeLast(count = 1): void {
    this.navigationProccess.length = Math.max(0, this.navigationProccess.length - count);
  }
}
