import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../../environments/environment';

/** The routes that led to the page on show, each once: going back to one of them forgets those after it. */
@Injectable({ providedIn: 'root' })
export class NavigationHistoryService {
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private navigationProccess: string[] = [];
  /** What each address was last opened with: a step back may have to build its page anew. */
  readonly states = new Map<string, unknown>();
  /** What led to each page that was left for the home page: tabs and the browser's own buttons return to them. */
  private readonly ways = new Map<string, string[]>();

  clearHistory(): void {
    this.navigationProccess = [];
    this.states.clear();
    this.ways.clear();
  }

  /** Nothing leads back from the home page. */
  goHome(): void {
    this.navigationProccess.forEach((route, index, way) => this.ways.set(route, way.slice(0, index)));
    this.navigationProccess = [];
    this.states.clear();
  }

  /** Records a page that is shown again, with the way to it if that has ended at the home page. */
  returnTo(route: string): void {
    const way = this.ways.get(route) ?? [];
    this.navigationProccess.push(...way.filter((other) => !this.navigationProccess.includes(other)));
    this.setDefaultHref(route);
  }

  setDefaultHref(route: string): void {
    this.ways.delete(route);
    const index = this.navigationProccess.indexOf(route);
    if (index === -1) this.navigationProccess.push(route);
    else this.navigationProccess.length = index + 1;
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

  /** Steps back when `work` answers that it is done, unless the page has been left meanwhile. */
  async leaveAfter(work: () => Promise<boolean | undefined>): Promise<void> {
    if (await this.whileHere(work)) this.onClick_BeforePage();
  }

  /** Leaves nothing between a route and the page on show. */
  forgetSince(route: string): void {
    const page = this.navigationProccess.at(-1)!;
    this.setDefaultHref(route);
    this.setDefaultHref(page);
  }

  forget(route: string): void {
    // Each of these may lead through it.
    this.ways.clear();
    this.navigationProccess = this.navigationProccess.filter((other) => other !== route);
  }

  removeLast(count = 1): void {
    this.navigationProccess.length = Math.max(0, this.navigationProccess.length - count);
  }
}
