import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { ToastController } from '@ionic/angular/toast-controller';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { AgencyFilterService } from '../catalogue/services/agency-filter-service';
import { FirstDestinations } from '../catalogue/services/first-destinations';
import { OrderNoteService } from '../catalogue/services/order-note-service';
import { exitApp, followLinks } from '../core/device/app';
import { LinkService } from '../core/device/link-service';
import { hideSplash } from '../core/device/splash';
import { LoadingService } from '../core/dialogs/loading-service';
import { holdDoubleTaps } from '../core/navigation/hold-double-taps';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { ResetTokenState } from '../core/navigation/navigation-states';
import { recordNavigation } from '../core/navigation/record-navigation';
import { SideMenu } from './side-menu';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, SideMenu],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-app>
      <ion-router-outlet id="main-content" />
      <!-- It is not needed for the first page. -->
      @defer {
        <app-side-menu />
      }
    </ion-app>
  `,
})
export class AppComponent {
  private readonly links = inject(LinkService);
  private readonly loading = inject(LoadingService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastController);
  private readonly translate = inject(TranslateService);

  /** How often Back was pressed on the home page while the exit hint shows. */
  private backCount = 0;

  constructor() {
    recordNavigation();
    holdDoubleTaps();
    // The kit's own handler has the same priority and came first: the newest gets the press, and keeps it.
    inject(Platform).backButton.subscribeWithPriority(0, () => this.backButtonEvent());
    inject(FirstDestinations).askAhead();
    inject(AgencyFilterService).setAgency().catch(console.error);
    inject(OrderNoteService).sendAtSignIn();
    void this.initializeApp();
  }

  /** Opens the home page, unless the link of a reset mail started the app. */
  private async initializeApp(): Promise<void> {
    const startLink = await followLinks((link) => this.openLink(link));
    // In a browser the mail's link is the address of the page, whose token must not stay in the history.
    const token = getResetToken(startLink ?? location.href);
    const replaceUrl = true;
    if (token === undefined) await this.navController.navigateRoot(environment.homeRoute, { replaceUrl });
    else await this.openResetPage(token, replaceUrl);
    await hideSplash();
    if (token === undefined) this.links.openLink_SocialNetworkLink(startLink);
  }

  private openLink(link: string): void {
    const token = getResetToken(link);
    if (token === undefined) this.links.openLink_SocialNetworkLink(link);
    else void this.openResetPage(token);
  }

  private async openResetPage(token: string, replaceUrl?: boolean): Promise<void> {
    const state: ResetTokenState = { token };
    // A newer mail may be opened while the page of an older one still shows.
    await this.navController.navigateForward('/reset-password', { state, replaceUrl, onSameUrlNavigation: 'reload' });
  }

  private backButtonEvent(): void {
    if (this.loading.isLocked) return;
    if (this.router.url === environment.loginRoute) void exitApp();
    else if (this.router.url !== environment.homeRoute) this.nav.onClick_BeforePage();
    else if (++this.backCount === 1) void this.backButtonToast();
    else void exitApp();
  }

  private async backButtonToast(): Promise<void> {
    const message = this.translate.instant('COMUN_BACK_MSG');
    const toast = await this.toasts.create({ message, duration: 3000, positionAnchor: 'tab-bar' });
    await toast.present();
    await toast.onDidDismiss();
    this.backCount = 0;
  }
}

/** The token of a reset mail's link, whichever server it names; undefined for any other link. */
function getResetToken(link: string): string | undefined {
  if (!/^[^/?#]+:\/\/[^/?#]*\/(web\/reset_password|reset-password)/.test(link)) return undefined;
  return new URLSearchParams(link.split(/[?#]/)[1]).get('token') ?? '';
}
