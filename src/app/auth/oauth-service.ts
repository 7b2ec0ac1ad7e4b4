import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SocialProof } from '../core/device/social-sign-in';
import { startTimeout } from '../core/server/odoo-rpc-client';
import { OdooService } from '../core/server/odoo-service';
import { toList } from '../core/server/read-answer';
import { keepAsking } from '../core/server/wait-to-retry';

/** An external sign-in provider that the server accepts, such as Facebook. */
export interface OAuthProvider {
  name: string | false;
  /** Passed back to the server unchanged. */
  state: unknown;
}

export type OAuthSignInRequest = SocialProof & { state: unknown };

/** A login name with a token that works as its password, or an error text. */
export interface OAuthSignInReply {
  login?: string;
  access_token?: string;
  error?: string;
}

@Injectable({ providedIn: 'root' })
export class OAuthService {
  private readonly odoo = inject(OdooService);
  private asking?: Promise<OAuthProvider[]>;

  /** Asks until the phone has a connection. All pages share one request, which a change of user doesn't end. */
  oauthProviders(): Promise<OAuthProvider[]> {
    const path = '/web/app/oauth/providers';
    const ask = async () =>
      toList<OAuthProvider>(await firstValueFrom(this.odoo.sendRequestObservable(path, {}, startTimeout)));
    this.asking ??= keepAsking(ask).finally(() => (this.asking = undefined));
    return this.asking;
  }

  oauthLogin(request: OAuthSignInRequest): Promise<OAuthSignInReply> {
    return this.odoo.sendRequest('/web/app/oauth/signin', request);
  }
}
