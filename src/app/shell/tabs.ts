import { ChangeDetectionStrategy, Component, ContentChild, inject, OnInit, QueryList, ViewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { environment } from '../../environments/environment';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { PageNavController } from '../core/navigation/page-nav-controller';
import { getBackArrow } from './swipe-back';

type PageView = Parameters<IonTabs['onStackWillChange']>[0]['enteringView'];

/** What the kit's outlet keeps its pages in. By itself that has a stack for each tab, and closes pages of that alone. */
interface PageStack {
  views: PageView[];
  activeView?: PageView;
  getStack(): PageView[];
  canGoBack(): boolean;
  getExistingView(route: ActivatedRoute): PageView | undefined;
  insertView(view: PageView): PageView[];
}

/**
 * The pages above a tab bar. The kit's own component for this brings along every control that any page of the app uses,
 * which would all be loaded for the first page.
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
    }
  `,
})
export class Tabs extends IonTabs implements OnInit {
  @ViewChild(IonRouterOutlet, { static: true }) override outlet!: IonRouterOutlet;
  @ContentChild(IonTabBar) override tabBar!: IonTabBar;
  // Only for tabs without routes, and for a bar that changes its place.
  override readonly tabs = new QueryList<never>();
  override readonly tabBars = new QueryList<never>();
  private readonly nav = inject(NavigationHistoryService);
  private readonly pages = inject(PageNavController);

  /** Makes the outlet keep exactly the open pages, in their order. Run before the outlet shows its first page. */
  ngOnInit(): void {
    const stack = (this.outlet as unknown as { stackCtrl: PageStack }).stackCtrl;
    const findView = stack.getExistingView.bind(stack);
    let views: PageView[] = [];
    stack.getStack = () => views;
    stack.canGoBack = () => views.length > 1 && !!getBackArrow();
    // Any page but home is built anew when it is opened again.
    stack.getExistingView = (route) => {
      const view = findView(route);
      return ['back', 'tab'].includes(this.nav.navigationKind) || view?.url === environment.homeRoute
        ? view
        : undefined;
    };
    stack.insertView = (view) => {
      const open = [...views.filter(({ url }) => url !== view.url), view];
      views = this.nav.getPagesWith(view.url).flatMap((page) => open.filter(({ url }) => url === page));
      stack.activeView = view;
      stack.views = [...views];
      return views;
    };
  }

  /** Shows the tab as it was left. The tab that is on show already leads to its first page. */
  override select(tabOrEvent: string | CustomEvent<{ tab: string }>): Promise<boolean> {
    const tab = typeof tabOrEvent === 'string' ? tabOrEvent : tabOrEvent.detail.tab;
    const isOnShow = this.outlet.getActiveStackId() === tab;
    return this.pages.showTab((!isOnShow && this.nav.getLastOf(tab)) || `/app/${tab}`);
  }
}
