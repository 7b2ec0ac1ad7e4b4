/*
 * Turns an agency into the rows of its contact data, with the action that a tap on each row
 * starts. The work has two stages: `agencyRows` collects the services once, and the function it
 * returns builds new rows for each agency it is given. `AgencyViewPage` runs the first stage while
 * it is created.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { LinkService } from '../../core/device/link-service';
import { phoneSheet } from '../../core/dialogs/phone-sheet';
import { addressLine } from '../../core/language/address-line';
import { CommunicationService } from '../../core/session/communication-service';
import { UserService } from '../../core/session/user-service';
import { RecordRow } from '../../shared/records/record-rows';
import { AgencyRecord } from '../services/agency-data-service';
import { DestinyDataService } from '../services/destiny-data-service';
import { AgencySizePipe } from './agency-size-pipe';

const namesOf = (records: { name: string }[]) => records.map(({ name }) => name);

/** Returns a function that creates the rows of an agency's data. Call it in an injection context. */
export function agencyRows(): (agency: AgencyRecord) => RecordRow[] {
  // All services are fetched here because `inject` would throw in the returned function or in a
  // tap handler, which run outside an injection context.
  const links = inject(LinkService);
  const destinies = inject(DestinyDataService);
  const communication = inject(CommunicationService);
  const users = inject(UserService);
  const router = inject(Router);
  const translate = inject(TranslateService);
  const size = new AgencySizePipe();
  const callOrWrite = phoneSheet();
  // The no-break space keeps the name on the same line as the word before it. Without a name, the
  // text is a general one.
  const contactText = (name: string) =>
    name
      ? `${translate.instant('CONTACT_INFORMATION_BTN_WITH')}\u00a0${name}`
      : translate.instant('CONTACT_INFORMATION_BTN');

  // A phone of "555,777" gives "555", for display as well as for the call. If the text starts with
  // a comma, its first part is empty and the whole text is kept.
  return (agency) => {
    const { name, fax, email, website, destiny_ids } = agency;
    // The server may hold several numbers, separated by commas.
    const phone = agency.phone && (agency.phone.split(',')[0] || agency.phone);
    // A pair of the partner's id and name, taken from the first administrator. It is falsy when
    // nobody is logged in or the agency has no administrator, and the row then has neither a value
    // nor an action.
    const contact = users.isLogin() && agency.admin_user_agency_id[0]?.partner_id;
    return [
      { label: 'PROFILE_VIEW_LABEL_ADDRESS', value: addressLine(agency), optional: true },
      { label: 'PELARIN_AGENCIES_SIZE', value: size.transform(agency.size) as string },
      {
        label: 'MESSENGE_TITLE',
        value: contact && contactText(contact[1]),
        // The URL is read at the time of the tap, so it is that of the page then open.
        tap: () => contact && void communication.launchDirectChat(contact[0], router.url),
        optional: true,
      },
      { label: 'PROFILE_VIEW_LABEL_PHONE_PH', value: phone, tap: () => void callOrWrite(phone || '', name) },
      { label: 'PROFILE_VIEW_LABEL_FAX', value: fax, tap: () => links.openLink_Phone(fax), optional: true },
      { label: 'PROFILE_VIEW_LABEL_EMAIL', value: email, tap: () => links.openLink_Mail(email) },
      { label: 'PROFILE_VIEW_LABEL_WEBSITE', value: website, tap: () => links.openLink_Web(website) },
      { label: 'PELARIN_AGENCIES_LABEL_ESP', chips: namesOf(agency.specialization_ids) },
      { label: 'PELARIN_AGENCIES_LABEL_COUNTRYS', chips: namesOf(agency.country_ids) },
      { label: 'PELARIN_AGENCIES_LABEL_ZONES', chips: namesOf(agency.zone_ids) },
      {
        label: 'PELARIN_AGENCIES_LABEL_DESTUNYS',
        chips: namesOf(destiny_ids),
        // The position of a chip is used as an index into `destiny_ids`. The chips must therefore
        // keep the order and length of that array; sorting or filtering only the names would open
        // the wrong destination.
        tapChip: (position) => void destinies.openItemView(destiny_ids[position].id),
      },
    ];
  };
}
