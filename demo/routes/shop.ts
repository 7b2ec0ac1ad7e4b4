import { Download, Routes } from '../server/types';

/** Sent for routes that are pages of the website. The app needs only their effect on the session. */
export const page: Download = { type: 'text/html', content: '<!doctype html><title>Listo</title>' };

export function shopRoutes(routes: Routes): void {
  routes.rpc(
    '/app/shop/available_pricelist',
    ({ db, session }) => {
      const available = db.model('product.pricelist').searchRead([], ['name']);
      return { available, current: { id: session.data['pricelist'] ?? available[0].id } };
    },
    { guests: true },
  );
  routes.get('/app/shop/change_pricelist/:id', ({ session, path }) => {
    session.data['pricelist'] = Number(path['id']);
    return page;
  });
  routes.get('/website/lang/:code', ({ session, path }) => {
    session.data['lang'] = path['code'];
    return page;
  });
}
