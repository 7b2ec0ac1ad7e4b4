import { inject } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { AgencyFilterService } from '../../../catalogue/services/agency-filter-service';
import { LocalUser } from '../../../core/database/local-user';
import { OdooService } from '../../../core/server/odoo-service';
import { Many2onePair } from '../../../core/server/records';
import { UserService } from '../../../core/session/user-service';

/**
 * Returns a check whether a user sees the management block. Managers do, but in the edition Vostrel only those of the
 * brand's agencies. The check resolves with undefined if the user's agency cannot be read.
 */
export function injectCanManage(): (user: LocalUser) => Promise<boolean | undefined> {
  const odoo = inject(OdooService);
  const users = inject(UserService);
  const getUtilsTool = inject(AgencyFilterService);

  return async (user) => {
    if (!users.belongsGroup(user, environment.managementGroup)) return false;
    // Other editions know their brand's agencies only to filter offers.
    const agencies = environment.editionName === 'Vostrel' ? getUtilsTool.getAgency() : [];
    if (!agencies.length) return true;
    try {
      const [{ agency_id }] = await odoo.read<{ agency_id: Many2onePair | false }>(
        'res.users',
        [user.uid],
        ['agency_id'],
      );
      return agency_id && agencies.includes(agency_id[0]);
    } catch (error) {
      console.error(error);
      return undefined;
    }
  };
}
