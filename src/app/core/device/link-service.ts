import { Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { openWebPage, openWithSystem } from './links';

/** A field of a record, which the server may leave empty. People write these fields as they like. */
type LinkText = string | false | null | undefined;

/** Opens the web addresses, mail addresses and phone numbers of records. Does nothing for empty fields. */
@Injectable({ providedIn: 'root' })
export class LinkService {
  openLink_Web(address: LinkText): void {
    if (address) void openWebPage(toUrl(address.trim()));
  }

  /** `profiles` is the address of the network's pages. People may enter only the name of their page. */
  openLink_SocialNetworkLink(address: LinkText, profiles?: string): void {
    const name = address && address.trim().replace(/^@/, '');
    const isName = profiles && name && !/\/|www\.|\.com\b/i.test(name);
    this.openLink_Web(isName ? profiles + encodeURIComponent(name) : address);
  }

  openLink_Mail(text: LinkText): void {
    const addresses = (text || '').match(mailAddress);
    // The name before an address is often the address itself.
    if (addresses) void openWithSystem(`mailto:${encodeURI([...new Set(addresses)].join())}`);
  }

  openLink_Phone(text: LinkText): void {
    const number = findNumber(text);
    if (number) void openWithSystem(`tel:${number}`);
  }

  openLink_Whatsapp(text: LinkText): void {
    const number = findNumber(text).replace(/^(\+|00)/, '');
    if (number) void openWebPage(`${environment.whatsappLink}/send?phone=${number}`);
  }

  /** The colour of a social network's icon. */
  getSocialNetworkIconColor(link: LinkText): 'accent' | 'medium' {
    return link ? 'accent' : 'medium';
  }
}

/** Phones reject addresses with capitals in "http:", blanks or accents. `URL` writes them without. */
function toUrl(address: string): string {
  const url = /^https?:/i.test(address) ? address : `https://${address}`;
  try {
    return new URL(url).href;
  } catch {
    return url;
  }
}

/** Leaves out the name, quotes and brackets around an address. */
const mailAddress = /[\p{L}\d_][\p{L}\d_.!&'+~-]*@[\p{L}\d.-]*[\p{L}\d]/gu;

/**
 * People separate digits by anything, as in "93/215 30 47", so the next number or an extension can only begin after the
 * sixth digit after the code of a country. After " - ", the next number needs eight digits, because "(55) 1234 - 5678" is a
 * single one.
 */
const phoneNumber =
  /(?:\+(?:[^\d+\p{L}]*\d){2})?(?:[^\d+\p{L}]*\d){6}(?:(?! [-–] (?:\D?\d){8})[^\d+\p{L}/,;|&#(•·]*\d)*/u;
/** A number such as 112 or *222. */
const shortNumber = /\*?\d(?:[\s.-]*\d)*/;

/** The digits of the first phone number in a text, with a "+" before the code of a country. */
function findNumber(text: LinkText): string {
  const [number] = phoneNumber.exec(text || '') ?? shortNumber.exec(text || '') ?? [''];
  return number.replace(/[^\d+*]/g, '');
}
