/*
 * Describes a member's profile and turns it into rows of contact data that react to a tap.
 * `contactRows` works in two steps: the outer call fetches the services, and the function it
 * returns can then be called for any member at any time.
 */
import { inject } from '@angular/core';
import { LinkService } from '../../core/device/link-service';
import { phoneSheet } from '../../core/dialogs/phone-sheet';
import { Address, addressLine } from '../../core/language/address-line';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { CommunityMemberRecord } from './community-member-service';

/** A community member with the data of the profile. */
export interface MemberProfile extends CommunityMemberRecord, Address {
  /**
   * The server's empty values arrive as false, not as null or an empty string, here and in the
   * fields below.
   */
  phone: string | false;
  mobile: string | false;
  fax: string | false;
  email: string | false;
  website: string | false;
  website_url: string | false;
  slogan: string | false;
  comment: string | false;
  related_user_id: Many2onePair | false;
  agency_id: Many2onePair | false;
  facebook: string | false;
  twitter: string | false;
  instagram: string | false;
}

/** Returns a function that builds the contact rows of a member. Call it where `inject` is allowed. */
export function contactRows(): (member: MemberProfile) => RecordRow[] {
  // Both are fetched here because the returned function may run later, where `inject` would throw.
  const links = inject(LinkService);
  const openPhoneSheet = phoneSheet();
  return (member) => {
    const { phone, mobile, fax, email, website, display_name } = member;
    // There are six rows even if values are missing; those pass on false.
    return [
      { label: 'PROFILE_VIEW_LABEL_ADDRESS', value: addressLine(member) },
      { label: 'PROFILE_VIEW_LABEL_PHONE_PH', value: phone, tap: () => links.openLink_Phone(phone) },
      {
        label: 'PROFILE_VIEW_LABEL_MOBILE',
        value: mobile,
        // The sheet takes strings, so a missing number or name becomes an empty one.
        tap: () => void openPhoneSheet(mobile || '', display_name || ''),
      },
      { label: 'PROFILE_VIEW_LABEL_FAX', value: fax, tap: () => links.openLink_Phone(fax) },
      { label: 'PROFILE_VIEW_LABEL_EMAIL', value: email, tap: () => links.openLink_Mail(email) },
      { label: 'PROFILE_VIEW_LABEL_WEBSITE', value: website, tap: () => links.openLink_Web(website) },
    ];
  };
}
