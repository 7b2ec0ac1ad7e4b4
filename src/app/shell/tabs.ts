import { ChangeDetectionStrategy, Component, ContentChild, inject, QueryList, ViewChild } from '@angular/core';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { PageNavController, toArea } from '../core/navigation/page-nav-controller';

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
export class Tabs extends IonTabs {
  @ViewChild(IonRouterOutlet) override outlet!: IonRouterOutlet;
  @ContentChild(IonTabBar) override tabBar!: IonTabBar;
  // Only for tabs without routes, and for a bar that changes its place.
  override readonly tabs = new QueryList<never>();
  override readonly tabBars = new QueryList<never>();
  private readonly pages = inject(PageNavController);

  /** The kit goes by the address alone when it drops pages of an area. */
  override onStackWillChange(change: Parameters<IonTabs['onStackWillChange']>[0]): void {
    change.enteringView.stackId = toArea(change.enteringView.url);
    super.onStackWillChange(change);
  }

  override select(tabOrEvent: string | CustomEvent<{ tab: string }>): Promise<boolean> | undefined {
    const tab = typeof tabOrEvent === 'string' ? tabOrEvent : tabOrEvent.detail.tab;
    const last = this.outlet.getLastRouteView(tab);
    if (!last || !this.pages.closed.has(last.url)) return super.select(tabOrEvent);
    return this.pages.navigateRoot(`/app/${tab}`, { animated: true, animationDirection: 'back' });
  }
}
