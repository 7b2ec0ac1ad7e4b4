import { inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot, Router } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';

/** With `onSameUrlNavigation: 'reload'`, opening the visible page's own address creates the page anew. */
@Injectable()
export class PageReuseStrategy extends IonicRouteStrategy {
  private readonly injector = inject(Injector);

  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    // Not injected as a field, because the router itself needs this service.
    const navigation = this.injector.get(Router).currentNavigation();
    const isReload = navigation?.extras.onSameUrlNavigation === 'reload';
    return super.shouldReuseRoute(future, current) && !(isReload && !future.firstChild);
  }
}
