import { Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { openWebPage, openWithSystem } from './links';

/** A field of a record, which the server may leave empty. */
type LinkText = string | false | null | undefined;

/** Opens the web addresses, mail addresses and phone numbers of records. Does nothing for empty fields. */
@Injectable({ providedIn: 'root' })
export class LinkService {
  openLink_Web(address: LinkText): void {
    if (address) void openWebPage(/^https?:/i.test(address) ? address : `https://${address}`);
  }

  openLink_SocialNetworkLink(address: LinkText): void {
    this.openLink_Web(address);
  }

  openLink_Mail(address: LinkText): void {
    if (address) void openWithSystem(`mailto:${address}`);
  }

  openLink_Phone(number: LinkText): void {
    // Older iPhones reject addresses with blanks.
    if (number) void openWithSystem(`tel:${number.replace(/\s/g, '')}`);
  }

  openLink_Whatsapp(number: LinkText): void {
    const digits = (number || '').replace(/\D/g, '');
    if (digits) void openWebPage(`${environment.whatsappLink}/send?phone=${digits}`);
  }

  /** The colour of a social network's icon. */
  getSocialNetworkIconColor(link: LinkText): 'accent' | 'medium' {
    return link ? 'accent' : 'medium';
  }
}
