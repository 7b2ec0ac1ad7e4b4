import { ChangeDetectionStrategy, Component, ContentChild, inject, OnInit, QueryList, ViewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { environment } from '../../environments/environment';
import { LoadingService } from '../core/dialogs/loading-service';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { PageNavController } from '../core/navigation/page-nav-controller';
import { getBackArrow } from '../shared/headers/back-btn-component';

type PageView = Parameters<IonTabs['onStackWillChange']>[0]['enteringView'];

/**
 * The page stack of Ionic's router outlet. By default, Ionic keeps a separate stack for each tab. These members are
 * internal and may change with any minor version, so package.json allows only patches.
 */
interface PageStack {
  views: PageView[];
  activeView?: PageView;
  getStack(): PageView[];
  canGoBack(): boolean;
  getExistingView(route: ActivatedRoute): PageView | undefined;
  insertView(view: PageView): PageView[];
  /** Resolves when the swipe has ended. */
  startBackTransition(): Promise<unknown>;
  endBackTransition(isComplete: boolean): void;
}

/**
 * Replaces Ionic's component of the same name, which would make the first page load every Ionic control that any page of
 * the app uses.
 */
@Component({
  selector: 'ion-tabs',
  imports: [IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div #tabsInner>
      <ion-router-outlet
        tabs="true"
        (stackWillChange)="onStackWillChange($event)"
        (stackDidChange)="onStackDidChange($event)"
      />
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      position: absolute;
      inset: 0;
      flex-direction: column;
      contain: layout size style;
    }

    div {
      position: relative;
      flex: 1;
      contain: layout size style;
      /* Pages end above the tab bar, which Ionic's footers don't find in its "nav": they would keep clear of the edge. */
      --ion-safe-area-bottom: 0px;
    }
  `,
})
export class Tabs extends IonTabs implements OnInit {
  @ViewChild(IonRouterOutlet, { static: true }) override outlet!: IonRouterOutlet;
  @ContentChild(IonTabBar) override tabBar!: IonTabBar;
  // The base class needs these only for tabs without routes and for a tab bar that changes its position.
  override readonly tabs = new QueryList<never>();
  override readonly tabBars = new QueryList<never>();
  private readonly nav = inject(NavigationHistoryService);
  private readonly pages = inject(PageNavController);
  private readonly loading = inject(LoadingService);

  /** Makes the outlet keep the pages that `NavigationHistoryService` lists. Must run before the first page. */
  ngOnInit(): void {
    const stack = (this.outlet as unknown as { stackCtrl: PageStack }).stackCtrl;
    const findView = stack.getExistingView.bind(stack);
    let views: PageView[] = [];
    stack.getStack = () => views;
    stack.canGoBack = () => views.length > 1 && !!getBackArrow();
    // Opening a page again creates a new one, except for the home page.
    stack.getExistingView = (route) => {
      const view = findView(route);
      const isOpened = ['open', 'replace'].includes(this.nav.navigationKind);
      return isOpened && view?.url !== environment.homeRoute ? undefined : view;
    };
    stack.insertView = (view) => {
      const open = [...views.filter(({ url }) => url !== view.url), view];
      views = this.nav.getPagesWith(view.url).flatMap((page) => open.filter(({ url }) => url === page));
      stack.activeView = view;
      stack.views = [...views];
      return views;
    };
    tellOnlyOfCompleteSwipes(stack, this.outlet.nativeEl, () => void this.loading.hideForPage());
  }

  /** Shows the last open page of a tab, or its first page if the tab has none or is already selected. */
  override select(tabOrEvent: string | CustomEvent<{ tab: string }>): Promise<boolean> {
    const tab = typeof tabOrEvent === 'string' ? tabOrEvent : tabOrEvent.detail.tab;
    const isSelected = this.outlet.getActiveStackId() === tab;
    const page = isSelected ? undefined : this.nav.getLastOf(tab);
    // The overlay belongs to the page that the user leaves.
    void this.loading.hide();
    this.nav.tabTaps.next();
    return page ? this.pages.showTab(page) : this.pages.showTabStart(tab);
  }
}

/**
 * Ionic tells both pages that they leave and enter when a swipe back begins, and nothing if the user breaks it off: the
 * visible page would stop listening for messages, for example. This holds the events back until the swipe is complete, and
 * then calls `leave` before the page below enters.
 */
function tellOnlyOfCompleteSwipes(stack: PageStack, outlet: HTMLElement, leave: () => void): void {
  const [start, end] = [stack.startBackTransition.bind(stack), stack.endBackTransition.bind(stack)];
  /** Undefined unless the user swipes. */
  let swipe: { page?: PageView; events: Event[] } | undefined;
  for (const type of ['ionViewWillLeave', 'ionViewWillEnter']) {
    const hold = (event: Event) => {
      // A page that has just been opened may not have got its own event yet.
      const isOfSwipe = (type === 'ionViewWillLeave') === (event.target === swipe?.page?.element);
      if (!swipe || !isOfSwipe) return;
      event.stopPropagation();
      swipe.events.push(event);
    };
    outlet.addEventListener(type, hold, true);
  }
  stack.startBackTransition = async () => {
    // The page may have closed by itself while a finger was already at its edge. Without a page below, Ionic would fail.
    if (!stack.canGoBack()) return;
    swipe = { page: stack.activeView, events: [] };
    await start().finally(() => (swipe = undefined));
  };
  stack.endBackTransition = (isComplete) => {
    const { page, events = [] } = swipe ?? {};
    swipe = undefined;
    // A page that was tapped before the swipe may have opened meanwhile. It stays, and so does the one below it, which
    // Ionic has hidden.
    const isLeft = isComplete && page === stack.activeView;
    if (isLeft) {
      leave();
      for (const { type, target } of events) target?.dispatchEvent(new CustomEvent(type));
    } else page?.element.style.removeProperty('display');
    end(isLeft);
  };
}
