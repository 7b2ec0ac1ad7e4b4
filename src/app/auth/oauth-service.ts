import { inject, Injectable } from '@angular/core';
import { SocialProof } from '../core/device/social-sign-in';
import { OdooService } from '../core/server/odoo-service';
import { toList } from '../core/server/read-answer';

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

  async oauthProviders(): Promise<OAuthProvider[]> {
    return toList(await this.odoo.sendRequest('/web/app/oauth/providers', {}));
  }

  oauthLogin(request: OAuthSignInRequest): Promise<OAuthSignInReply> {
    return this.odoo.sendRequest('/web/app/oauth/signin', request);
  }
}
