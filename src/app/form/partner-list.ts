import { Domain } from '../core/server/records';
import { PagedList } from './paged-list';

/** Partners to choose from. The list shows their e-mail too, because several may have the same name. */
export class PartnerList extends PagedList {
  protected override readonly searchFields = ['display_name', 'email'];
  // Without the id, the server may sort partners with the same name differently for each page, and so skip some.
  protected override readonly order = 'display_name,id';

  constructor(domain: Domain | (() => Domain)) {
    super('res.partner', domain, ['id', 'name', 'display_name', 'email']);
  }
}
