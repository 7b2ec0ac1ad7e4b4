import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, resource, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MenuController } from '@ionic/angular/menu-controller';
import { Platform } from '@ionic/angular/platform';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, startWith } from 'rxjs';
import { injectCanManage } from '../backoffice/common/dashboard/can-manage';
import { OrderNoteService } from '../catalogue/checkout/order-note-service';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LocalUser } from '../core/database/local-user';
import { DialogService } from '../core/dialogs/dialog-service';
import { PageNavController } from '../core/navigation/page-nav-controller';
import { CommunicationService } from '../core/session/communication-service';
import { UnsentMessages } from '../core/session/unsent-messages';
import { UserService } from '../core/session/user-service';
import { LocalConfigService } from '../core/settings/local-config-service';
import { ThemeService } from '../core/theme/theme-service';
import { menuWasTapped } from '../shared/headers/menu-btn-component';
import { accountUrl, menuEntries } from './side-menu-entries';
import { swipeBack } from './swipe-back';

interface Account {
  user: LocalUser;
  /** Whether the user sees the management entries. */
  showAgency: boolean;
}

const guest: Account = { user: new LocalUser(0, ''), showAgency: false };

/** The menu with links to all areas. */
@Component({
  selector: 'app-side-menu',
  imports: [
    IonAccordion,
    IonAccordionGroup,
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonMenu,
    IonToolbar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './side-menu.html',
  styleUrl: './side-menu.css',
})
export class SideMenu {
  private readonly users = inject(UserService);
  private readonly communication = inject(CommunicationService);
  private readonly dialogs = inject(DialogService);
  private readonly unsentMessages = inject(UnsentMessages);
  private readonly localConfig = inject(LocalConfigService);
  private readonly theme = inject(ThemeService);
  protected readonly themeDark = this.theme.darkMode;
  private readonly router = inject(Router);
  private readonly navController = inject(PageNavController);
  private readonly menus = inject(MenuController);
  private readonly canManage = injectCanManage();

  /** Login name of the user whom the server has accepted. A change clears the data of the previous user. */
  private readonly login = toSignal(
    this.users.getUserState().pipe(map((signedIn) => (signedIn ? this.localConfig.getUser() : undefined))),
  );
  private readonly account = resource({
    params: this.login,
    loader: () => this.getAccount(),
    defaultValue: guest,
  });
  protected readonly counts = resource({
    params: this.login,
    loader: () => this.communication.getNewsCommunicationCount(),
    defaultValue: { notification: 0, chats: 0, total: 0 },
  });
  protected readonly user = computed(() => this.account.value().user);

  /** Login name of the user whose password is stored; empty for guests. */
  protected readonly storedLogin = signal('');
  protected readonly appPages = computed(() => {
    const sees = { members: !!this.storedLogin(), staff: this.account.value().showAgency };
    return menuEntries.filter(({ only }) => !only || sees[only]);
  });
  protected readonly openGroups = signal<string[]>([]);
  private readonly url = signal('');
  /** Pages outside "/app", such as login and registration, have no menu. */
  protected readonly isInApp = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(undefined),
      map(() => this.router.url.startsWith('/app')),
    ),
  );

  /** Scrolls an opening group into view while it grows. */
  private readonly unfolding = new ResizeObserver(([{ target }]) => target.scrollIntoView({ block: 'nearest' }));

  protected readonly backdrop = signal(false);
  /** Whether the user has chosen an entry, so that the menu must close. */
  private mustClose = false;
  protected readonly isClosing = signal(false);

  constructor() {
    this.update();
    swipeBack(inject(Platform).is('ios'));
    inject(OrderNoteService).sendAtSignIn();
    afterNextRender(() => {
      if (menuWasTapped()) void this.menus.open('mainmnu');
    });
  }

  /** Signs the user in again if the server was unreachable before. */
  protected menuOpen(): void {
    this.mustClose = false;
    this.isClosing.set(false);
    this.update();
    if (this.storedLogin()) void this.users.initializeUser();
  }

  private update(): void {
    // The address of a list about one record ends in ";of=" and its id.
    const [url] = this.router.url.split(';');
    this.url.set(url);
    this.openGroups.set(
      menuEntries.filter(({ pages }) => pages?.some((page) => page.url === url)).map(({ title }) => title),
    );
    this.storedLogin.set(this.users.isLogin() ? this.localConfig.getUser() : '');
    this.account.reload();
    this.counts.reload();
  }

  /** A tap during the opening animation can't close the menu, so it closes now. */
  protected hasOpened(): void {
    if (this.mustClose) void this.close();
  }

  protected selectMenuItem(url: string): boolean {
    return this.url().includes(url);
  }

  protected openMenu(url: string): void {
    void this.navController.navigateRoot(url === accountUrl ? '/app/myaccount/myaccount' : url);
    void this.close();
  }

  protected followUnfolding({ currentTarget }: Event): void {
    this.unfolding.disconnect();
    this.unfolding.observe(currentTarget as Element);
  }

  /** The picture of the new theme slides over the screen before the colours change. */
  protected toggleDark(): void {
    if (this.backdrop()) return;
    this.backdrop.set(true);
    setTimeout(() => {
      this.theme.toggleAppTheme();
      this.backdrop.set(false);
    }, 200);
  }

  protected readonly onClick_Exit = oneAtATime(async () => {
    await this.close();
    const hasUnsent = this.unsentMessages.getChannels().length > 0;
    if (hasUnsent && !(await this.dialogs.confirm('COMUN_BTN_EXIT', 'MESSENGE_EXIT_UNSENT'))) return;
    await this.users.goToLogin({ logout: true });
    // After any other sign-out, they are sent when the same user signs in again.
    if (!this.users.isLogin()) this.unsentMessages.clear();
  });

  protected async onClick_needlogin(): Promise<void> {
    await this.close();
    await this.users.goToLogin();
  }

  private async close(): Promise<void> {
    this.mustClose = true;
    await this.menus.close('mainmnu');
  }

  private async getAccount(): Promise<Account> {
    try {
      const user = await this.users.getUser(true);
      return { user, showAgency: (await this.canManage(user)) ?? this.account.value().showAgency };
    } catch {
      return guest;
    }
  }
}
