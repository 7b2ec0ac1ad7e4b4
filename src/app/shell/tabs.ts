import { ChangeDetectionStrategy, Component, ContentChild, inject, OnInit, QueryList, ViewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { environment } from '../../environments/environment';
import { LoadingService } from '../core/dialogs/loading-service';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { PageNavController } from '../core/navigation/page-nav-controller';
import { getBackArrow } from '../shared/back-btn-component';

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
