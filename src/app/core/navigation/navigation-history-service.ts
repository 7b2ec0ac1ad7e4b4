import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../../environments/environment';

/** The routes that led to the page on show, each once: going back to one of them forgets those after it. */
@Injectable({ providedIn: 'root' })
export class NavigationHistoryService {
  private readonly navController = inject(NavController);
  private navigationProccess: string[] = [];
  /** What each address was last opened with: a step back may have to build its page anew. */
  readonly states = new Map<string, unknown>();

  clearHistory(): void {
    this.navigationProccess = [];
    this.states.clear();
  }

  setDefaultHref(route: string): void {
    const index = this.navigationProccess.indexOf(route);
    if (index === -1) this.navigationProccess.push(route);
    else this.navigationProccess.length = index + 1;
  }

  /** Where a step back leads. */
  getDefaultHref(): string {
    return this.navigationProccess.at(-2) ?? environment.homeRoute;
  }

  onClick_BeforePage(): void {
    void this.navController.navigateBack(this.getDefaultHref());
  }

  removeLast(count = 1): void {
    this.navigationProccess.length = Math.max(0, this.navigationProccess.length - count);
  }
}
