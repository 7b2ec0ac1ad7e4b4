import { Domain } from '../orm/types';
import { Routes } from '../server/types';
import { ListQuery, readPage } from './lists';

export function peopleRoutes(routes: Routes): void {
  // The own profile and everybody else's; the app sends this domain as a text.
  routes.rpc('/website/app/search/follow', (call) => {
    const {
      search = '[]',
      name,
      ...query
    } = call.params as Omit<ListQuery, 'search'> & {
      search?: string;
      name?: string;
    };
    const domain: Domain = [...JSON.parse(search), ...(name ? [['name', 'ilike', name]] : [])];
    return readPage(call, 'res.partner', domain, query);
  });
}
