import { Domain } from '../../core/server/records';
import { PagedList } from '../../form/paged-list';

/**
 * Products to choose from. The list shows their code in front of the name. A field whose product is no longer available
 * is shown as empty.
 */
export class ProductList extends PagedList {
  protected override readonly searchFields = ['name', 'default_code'];

  constructor(domain: Domain) {
    super('product.product', domain, ['id', 'name', 'display_name'], false);
  }
}
