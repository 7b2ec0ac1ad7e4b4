import { Domain } from '../../../core/server/records';
import { unlessRefused } from '../../../core/server/server-error';
import { PagedList } from '../../../form/paged-list';

/**
 * Products to choose from. The list shows their code in front of the name, and their variant, such as the type of a room,
 * behind it. A field whose product is no longer available is shown as empty.
 */
export class ProductList extends PagedList {
  protected override readonly searchFields = ['name', 'default_code'];

  constructor(domain: Domain) {
    super('product.product', domain, ['id', 'name', 'display_name'], false);
  }

  protected override async find(text: string, domain: Domain, offset: number) {
    if (!text.trim()) return super.find(text, domain, offset);
    const fields = [...this.searchFields, 'attribute_value_ids'];
    // The server may not know the last field, or not let the user search it.
    const found = await unlessRefused(super.find(text, domain, offset, fields));
    return found ?? super.find(text, domain, offset);
  }
}
