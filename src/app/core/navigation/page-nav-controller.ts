import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router, UrlSerializer } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';

/**
 * The kit's navigation, in place of which the app provides it. It also tells the navigations that open a page from
 * those that return to one as it was left: steps back and changes of the tab.
 */
@Injectable({ providedIn: 'root' })
export class PageNavController extends NavController {
  isReturning = false;
  private willReturn = false;

  constructor() {
    const router = inject(Router);
    super(inject(Platform), inject(Location), inject(UrlSerializer), router);
    router.events.subscribe((event) => {
      if (!(event instanceof NavigationStart)) return;
      this.isReturning = this.willReturn || event.navigationTrigger === 'popstate';
      this.willReturn = false;
    });
  }

  override setDirection(...args: Parameters<NavController['setDirection']>): void {
    super.setDirection(...args);
    const [direction, , animationDirection] = args;
    // The tab bar asks for the backward animation, whichever way the tabs lie.
    this.willReturn = direction === 'back' || animationDirection === 'back';
  }
}
