import { staySignedIn } from './stay-signed-in';
import { expect, followLink, openPage, press, test } from './walk';

const groups = /^(article|banner|contentinfo|dialog|group|listitem|main|navigation|radiogroup|region)$/;
const controls = /^(button|checkbox|combobox|link|option|radio|searchbox|slider|spinbutton|switch|tab|textbox)$/;

/** Controls without a name, or with the name of another one below the same heading or in the same group. */
function findFaults(snapshot: string): string[] {
  const faults: string[] = [];
  const open = [{ indent: -1, names: new Set<string>() }];
  let control = Infinity;
  for (const [line, { length: indent }, role, name] of snapshot.matchAll(/^( *)- '?(\w+)(?: "(.+?)")?.*/gm)) {
    // A screen reader reads a control as a whole, with all that it contains.
    if (indent > control) continue;
    control = controls.test(role) ? indent : Infinity;
    while (open.at(-1)!.indent >= indent) open.pop();
    const { names } = open.at(-1)!;
    if (role === 'heading') names.clear();
    else if (groups.test(role)) open.push({ indent, names: new Set() });
    else if (control === indent) {
      if (!name || names.has(role + name)) faults.push(line.trim());
      names.add(role + name);
    }
  }
  return faults;
}

const group = { id: 5, name: 'Viajeros por el sur', channel_type: 'channel' };

/** The text shows that the page has loaded. */
const pages: [path: string, text: string | RegExp, button?: string, state?: object][] = [
  ['home', /("Ver más"[^]*){7}/],
  ['lodging/lodging', 'Hotel Coral Rosa'],
  ['lodging/lodging-view/2', 'Habitación superior'],
  ['agency/agency-view/8', 'Zonas cubiertas'],
  ['transport/flight', 'Vuelos disponibles'],
  ['contact-us', 'Oaxaca'],
  ['chat', 'Luis Carrasco'],
  ['wall', 'Comentar reseña'],
  ['community', 'Seguir'],
  ['myaccount/myaccount', 'Detalles', undefined, { tabs: 'trips' }],
  ['profile/profile-edit/10', 'Datos del Domicilio'],
  ['sales/leads', 'Luna de miel'],
  ['sales/meetings', 'Repaso semanal'],
  ['sales/client-view/952', 'Facturado'],
  ['sales/quotation-edit/1', 'Líneas del pedido'],
  ['sales/payments', 'Borrador de pago'],
  ['purchases/invoices', 'PROV/2026'],
  ['purchases/quotation-edit/111', 'Referencia del proveedor'],
  ['accounting/entries', 'FAC/2026'],
  ['chat/communication-messenger-view/5', 'Carmen Ibarra', 'Miembros', { data: group }],
];

test('each control has a name of its own, and each swipe a button', async ({ page, demo }) => {
  demo.db.model('sale.order').write([2, 5], { partner_id: 10 });
  await staySignedIn(page, 'gerente');
  await openPage(page, '/app/home');
  for (const [path, text, button, state] of pages) {
    await followLink(page, `/app/${path}`, state);
    if (button) await press(page, button);
    const read = () => page.locator('body').ariaSnapshot();
    await expect.poll(read, path).toMatch(text);
    // The page before is still there while the new one moves in.
    await expect(page.locator('ion-tabs ion-router-outlet > .ion-page:not(.ion-page-hidden)')).toHaveCount(1);
    const faults = findFaults(await read());
    for (const row of await page.locator('ion-item-sliding:visible').all()) {
      const action = (await row.locator('ion-item-option').textContent())!.trim();
      if (!(await row.getByRole('button', { name: action }).count())) faults.push(`${action}: only a swipe`);
    }
    expect.soft(faults, path).toEqual([]);
  }
});
