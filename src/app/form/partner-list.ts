import { Domain } from '../core/server/records';
import { PagedList } from './paged-list';

/** Partners to choose from. The list shows their e-mail too, because several may have the same name. */
export class PartnerList extends PagedList {
  protected override readonly searchFields = ['display_name', 'email'];

  constructor(domain: Domain | (() => Domain)) {
    super('res.partner', domain, ['id', 'name', 'display_name', 'email']);
  }
}
