/*
 * Turns a sign-in at Facebook, Google or Apple into an account for the parent page. The page calls
 * `getLoginNetworks`, which puts the accepted providers into one signal each, and these decide
 * which buttons are visible. A click asks the provider for a proof, and the server exchanges it,
 * together with the provider's `state`, for a login name and a token. `exchanged` emits these as
 * an account, and the parent does the login. Failures end in an error dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { isIphone } from '../core/device/app';
import { signInWithApple, signInWithFacebook, signInWithGoogle, SocialProof } from '../core/device/social-sign-in';
import { LoadingService } from '../core/dialogs/loading-service';
import { UserText } from '../core/dialogs/user-text';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { OAuthProvider, OAuthService } from './oauth-service';
import { oneAtATime } from '../core/async/one-at-a-time';
import { Account } from './sign-in';

/** Sign-in buttons for the external providers that the server accepts. */
@Component({
  selector: 'app-provider-buttons',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // All buttons are drawn at first, but invisible: the buttons below must not move when the providers are known.
  host: { '[style.visibility]': "isKnown() ? null : 'hidden'" },
  template: `
    @if (heading()) {
      <h2>{{ heading() }}</h2>
    }
    <div>
      @if (loginNetworkFacebook() || !isKnown()) {
        <ion-button fill="outline" (click)="onClick_LoginFacebook()">
          <ion-icon slot="start" name="logo-facebook" aria-hidden="true" />{{ 'LOGIN_BTN_FACEBOOK' | translate }}
        </ion-button>
      }
      @if (loginNetworkGooglePlus() || !isKnown()) {
        <ion-button fill="outline" (click)="onClick_loginGooglePlus()">
          <ion-icon slot="start" name="logo-google" aria-hidden="true" />{{ 'LOGIN_BTN_GOOGLEPLUS' | translate }}
        </ion-button>
      }
      @if (showLoginNetworkApple && (loginNetworkApple() || !isKnown())) {
        <ion-button fill="outline" (click)="onClick_loginApple()">
          <ion-icon slot="start" name="logo-apple" aria-hidden="true" />{{ 'LOGIN_BTN_APPLE' | translate }}
        </ion-button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      margin-top: 16px;
    }

    h2 {
      margin: 0 0 8px;
      color: var(--app-muted);
      font-size: 0.8125rem;
      font-weight: 600;
      text-align: center;
    }

    div {
      display: flex;
      flex-wrap: wrap;
      gap: 0 12px;
    }

    ion-button {
      flex: 1 0 auto;
    }
  `,
})
export class ProviderButtons {
  private readonly oauth = inject(OAuthService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly nav = inject(NavigationHistoryService);

  readonly heading = input<string>();
  /** Emits the server's account that belongs to the provider's. */
  readonly exchanged = output<Account>();

  protected readonly loginNetworkFacebook = signal<OAuthProvider | undefined>(undefined);
  protected readonly loginNetworkGooglePlus = signal<OAuthProvider | undefined>(undefined);
  protected readonly loginNetworkApple = signal<OAuthProvider | undefined>(undefined);
  protected readonly showLoginNetworkApple = isIphone();
  /**
   * Facebook or Google is enough, while Apple alone leaves the host invisible. The signals are
   * never emptied again, so once this is true it stays true.
   */
  protected readonly isKnown = computed(() => !!(this.loginNetworkFacebook() || this.loginNetworkGooglePlus()));

  /** Loads the accepted providers. Buttons that are already visible stay, even if the request fails. */
  async getLoginNetworks(): Promise<void> {
    const slots = [
      ['facebook', this.loginNetworkFacebook],
      ['google', this.loginNetworkGooglePlus],
      ['apple', this.loginNetworkApple],
    ] as const;
    // A failure counts as an empty list, so no signal is touched. A provider that is missing from
    // a later list keeps its button too.
    for (const provider of await this.oauth.oauthProviders().catch(() => [])) {
      // A name of `false` becomes the text 'false', which contains none of the words.
      const name = String(provider.name).toLowerCase();
      // Of two providers with the same word, the later one wins.
      for (const [word, slot] of slots) if (name.includes(word)) slot.set(provider);
    }
  }

  protected onClick_LoginFacebook(): void {
    // The signal is set whenever the button can be clicked: without a provider, the button is
    // drawn only while the host is invisible, and invisible elements get no clicks. The same holds
    // for the other two buttons.
    void this.processNetworkLogin(this.loginNetworkFacebook()!, signInWithFacebook);
  }

  protected onClick_loginGooglePlus(): void {
    const signIn = () =>
      signInWithGoogle().catch((error) => {
        // On an iPhone the error goes on as it is. Elsewhere it is logged and replaced by a
        // `UserText`, whose message is a translation key that `processNetworkLogin` shows instead
        // of the general error.
        if (isIphone()) throw error;
        console.error(`Error logging into GMAIL:${JSON.stringify(error)}`);
        throw new UserText('LOGIN_NETWORK_LOADING_ERR');
      });
    void this.processNetworkLogin(this.loginNetworkGooglePlus()!, signIn);
  }

  protected onClick_loginApple(): void {
    void this.processNetworkLogin(this.loginNetworkApple()!, signInWithApple);
  }

  /**
   * A single wrapped function serves all three buttons, so a sign-in in progress counts for the
   * other providers as well.
   */
  private readonly processNetworkLogin = oneAtATime(
    async ({ state }: OAuthProvider, askProvider: () => Promise<SocialProof | undefined>) => {
      try {
        const answer = await this.nav.whileHere(async () => {
          const proof = await askProvider();
          // Without a proof, nothing is sent to the server, and the sign-in ends below without a
          // message.
          return proof && this.oauth.oauthLogin({ state, ...proof });
        });
        if (!answer) return;
        const { login, access_token, error } = answer;
        // Both values are needed, since the token serves as the password. A reply of just `{
        // login: 'ana' }` leads to the error dialog.
        if (login && access_token) this.exchanged.emit({ login, password: access_token });
        else await this.showError(error);
      } catch (error) {
        // Other errors may carry technical messages, so `undefined` selects the general text for
        // them.
        await this.showError(error instanceof UserText ? this.translate.instant(error.message) : undefined);
      }
    },
  );

  private showError(text?: string): Promise<void> {
    // Because of `||`, an empty text from the server is also replaced by the general one.
    return this.loading.showError(text || this.translate.instant('LOGIN_MSG_ERROR'));
  }
}
