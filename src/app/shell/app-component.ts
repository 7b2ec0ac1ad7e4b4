import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { ToastController } from '@ionic/angular/toast-controller';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { environment } from '../../environments/environment';
import { AgencyFilterService } from '../catalogue/services/agency-filter-service';
import { FirstDestinations } from '../catalogue/services/first-destinations';
import { RecoveryPositionService } from '../catalogue/services/recovery-position-service';
import { exitApp, followLinks, isPhone } from '../core/device/app';
import { LinkService } from '../core/device/link-service';
import { hideSplash } from '../core/device/splash';
import { ignoreDoubleTaps } from '../core/navigation/ignore-double-taps';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { ResetTokenState } from '../core/navigation/navigation-states';
import { onBack } from '../core/navigation/on-back';
import { PageNavController, toPage } from '../core/navigation/page-nav-controller';
import { UnsentMessages } from '../core/session/unsent-messages';
import { UserService } from '../core/session/user-service';
import { ResetLinks } from '../core/settings/reset-links';
import { homeHasLoaded, menuWasTapped } from '../shared/headers/menu-btn-component';
import { followWithFocus } from './follow-with-focus';
import { renewAfterBreak } from './renew-after-break';
import { SideMenu } from './side-menu';
import { tapBackArrow } from './swipe-back';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, SideMenu],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-app>
      <ion-router-outlet id="main-content" />
      <!-- Deferred so that the first cards appear sooner. -->
      @defer (when needsMenu(); on timer(2s)) {
        <app-side-menu />
      }
    </ion-app>
  `,
})
export class AppComponent {
  protected readonly needsMenu = () => homeHasLoaded() || menuWasTapped();
  private readonly injector = inject(Injector);
  private readonly links = inject(LinkService);
  private readonly location = inject(Location);
  private readonly nav = inject(NavigationHistoryService);
  private readonly navController = inject(PageNavController);
  private readonly recovery = inject(RecoveryPositionService);
  private readonly resetLinks = inject(ResetLinks);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastController);
  private readonly translate = inject(TranslateService);
  private readonly unsentMessages = inject(UnsentMessages);

  /** Presses on Back since the exit hint appeared on the home page. */
  private backCount = 0;

  constructor() {
    ignoreDoubleTaps();
    followWithFocus();
    tapBackArrow();
    renewAfterBreak();
    onBack(() => this.backButtonEvent());
    inject(FirstDestinations).prefetch();
    inject(AgencyFilterService).setAgency().catch(console.error);
    const users = inject(UserService);
    // If the app starts without a connection, no sign-in follows, because the last session is still valid.
    const starts = users.getUserState().pipe(filter((isSignedIn) => isSignedIn || users.isLogin()));
    starts.subscribe(() => void this.sendMessages().catch(console.error));
    void this.initializeApp();
  }

  /** Sends the messages that were still unsent when the app was closed. */
  private async sendMessages(): Promise<void> {
    if (!this.unsentMessages.getChannels().length) return;
    const { ConversationService } = await import('../communication/messenger/conversation-service');
    this.injector.get(ConversationService).sendUnsent();
  }

  /** Opens the home page, unless the link of a reset mail started the app. */
  private async initializeApp(): Promise<void> {
    const startLink = await followLinks((link) => this.openLink(link));
    // In a browser the link of the mail is the address of the page.
    const token = getResetToken(startLink ?? location.href);
    // A phone passes the link that started the app again when it restores the app.
    if (token === undefined || (startLink && this.resetLinks.isUsed(token))) await this.openHome();
    else await this.openResetPage(token);
    await hideSplash();
    if (token === undefined) this.links.openLink_SocialNetworkLink(startLink);
    // Loaded last, so that the first page appears sooner.
    (await import('../core/device/keyboard')).followKeyboard();
  }

  /** Opens the home page, and on top of it the page of the browser's address. */
  private async openHome(): Promise<void> {
    const { homeRoute, loginRoute } = environment;
    const page = this.location.path();
    // After a reload the browser still has the navigation state of the page.
    const { navigationId, ...kept } = Object(this.location.getState()) as Record<string, unknown>;
    // The preloaded record may be outdated, so the view reads it again.
    delete kept['preData'];
    const state = Object.keys(kept).length ? kept : undefined;
    if (page === loginRoute) return void (await this.navController.navigateRoot(loginRoute, { state }));
    // The home page reopens the checkout by itself, which then reads the cart again.
    const isCheckout = !!navigationId && !!this.recovery.getPosition();
    const isOtherPage = !!page && page !== homeRoute && !isCheckout;
    if (isOtherPage) this.recovery.removePosition();
    await this.navController.navigateRoot(homeRoute);
    if (isOtherPage) await this.navController.navigateForward(page, { state });
  }

  private openLink(link: string): void {
    const token = getResetToken(link);
    if (token === undefined) this.links.openLink_SocialNetworkLink(link);
    else void this.openResetPage(token);
  }

  private async openResetPage(token: string): Promise<void> {
    this.resetLinks.open(token);
    const state: ResetTokenState = { token };
    // Without `reload`, the link of a newer mail would do nothing while the page is open.
    await this.navController.navigateForward('/reset-password', { state, onSameUrlNavigation: 'reload' });
  }

  private backButtonEvent(): void {
    const page = toPage(this.router.url);
    if (page === environment.loginRoute && isPhone()) void exitApp();
    else if (page !== environment.homeRoute) void this.nav.onClick_BeforePage();
    else if (++this.backCount === 1) void this.backButtonToast();
    else void this.exit();
  }

  private async exit(): Promise<void> {
    if (await this.navController.mayClose()) await exitApp();
  }

  private async backButtonToast(): Promise<void> {
    const message = this.translate.instant('COMUN_BACK_MSG');
    const toast = await this.toasts.create({ message, duration: 3000, positionAnchor: 'tab-bar' });
    await toast.present();
    await toast.onDidDismiss();
    this.backCount = 0;
  }
}

/** The token in the link of a reset mail, with any host; undefined for other links. */
function getResetToken(link: string): string | undefined {
  if (!/^[^/?#]+:\/\/[^/?#]*\/(web\/reset_password|reset-password)/.test(link)) return undefined;
  return new URLSearchParams(link.split(/[?#]/)[1]).get('token') ?? '';
}
