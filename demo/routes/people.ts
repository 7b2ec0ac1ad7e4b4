import { Domain } from '../orm/types';
import { Routes } from '../server/types';
import { ListQuery, readPage } from './lists';

type MemberQuery = Omit<ListQuery, 'search'> & { search?: string; name?: string; follow?: boolean };

export function peopleRoutes(routes: Routes): void {
  const readMembers = (call: Parameters<typeof readPage>[0]) => {
    const { search = '[]', name, follow, ...query } = call.params as MemberQuery;
    const domain: Domain = [
      // The app sends this domain as JSON text.
      ...JSON.parse(search),
      // Lists contain only partners with an account. A request for a single id finds any partner.
      ...(query.step ? [['user_ids', '!=', false]] : []),
      ...(name ? [['name', 'ilike', name]] : []),
      ...(follow ? [['follow_me', '=', call.session.uid]] : []),
    ];
    return readPage(call, 'res.partner', domain, query);
  };
  routes.rpc('/website/app/search/follow', readMembers, { guests: true });
}
