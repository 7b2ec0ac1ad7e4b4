import { playPhone } from './phone';
import { staySignedIn } from './stay-signed-in';
import { expect, openPage, test } from './walk';

test('the list filters agencies by place, specialization and type', async ({ page, demo }) => {
  const places = [
    ['zone_ids.id', 'in', [5]],
    ['destiny_ids.id', 'in', [15, 21]],
    ['country_ids.id', 'in', [49]],
  ] as [string, string, unknown][];
  const known = ['specialization_ids.id', 'in', [4, 6]] as [string, string, unknown];
  const agencies = demo.db.model('travel.agency');
  const [first, second] = agencies.search([...places, known]);
  agencies.write([first], { agency_type: false });
  agencies.write([second], { agency_type: 'agent' });

  await openPage(page, '/app/agency');
  const list = page.locator('app-agency-list');
  const headings = list.locator('ion-content h2');
  /** A single choice closes the dialog. */
  const choose = async (field: RegExp, names: string | string[]) => {
    await list.getByRole('button', { name: field }).click();
    for (const name of [names].flat()) await page.getByRole('option', { name, exact: true }).click();
    if (Array.isArray(names)) await page.getByRole('button', { name: 'Cerrar' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await expect(list.locator('app-offer-card')).toHaveCount(10);
  await list.getByRole('button', { name: 'Filtrar' }).click();
  await choose(/^Zona/, 'Islas');
  await choose(/^Destinos/, ['San Andrés', 'Cozumel']);
  await choose(/^Países/, ['Colombia']);
  await choose(/^Especialización/, ['Bodas', 'Buceo']);
  await choose(/^Agrupar/, 'Tipo de agencia');
  await expect(headings).toHaveText(['Agente (1)', 'Indefinido (1)']);
  expect(demo.asked('/app/agencies').at(-1)).toMatchObject({ search: [...places, known], sorting: 'agency_type,id' });

  await choose(/^Tipo de agencia/, 'Agente');
  await expect(headings).toHaveText(['Agente (1)']);
  expect(demo.asked('/app/agencies').at(-1)).toMatchObject({
    search: [...places, ['agency_type', 'in', ['agent']], known],
  });
});

test('an agency can be called, loads its offers, and links to its destinations', async ({ page, demo }) => {
  const phone = await playPhone(page);
  await openPage(page, '/app/agency/agency-view/8');
  const view = page.locator('app-agency-view');
  await expect(view.locator('.view-picture')).toContainText(/Agencia\s*Matanzas, Cuba/);
  await view.getByRole('button', { name: '+34 600 111-222', exact: true }).click();
  await expect(page.locator('ion-action-sheet')).toContainText('Vostrel Viajes');
  await page.getByRole('button', { name: 'Whatsapp' }).click();
  await expect.poll(phone.asked).toContainEqual(expect.stringMatching(/^open .*phone=34600111222$/));
  const tabs = ['package', 'tour', 'lodging', 'activity', 'transport', 'assistance'];
  const read = () => demo.asked('/tabs/products').map(({ tab }) => tab);
  await expect.poll(() => read().sort()).toEqual(tabs.sort());

  const place = view.getByRole('button', { name: 'Valparaíso', exact: true });
  // A real click would scroll first, and the collapsing picture would then move the name away.
  await place.dispatchEvent('click');
  await expect(page.locator('app-destiny-view h1')).toHaveText('Valparaíso');
  await page.locator('app-destiny-view').getByLabel('Volver').click();
  await expect(place).toBeVisible();
  await expect(view.getByText('Contactar')).toHaveCount(0);
});

test('a customer writes to an agency, and Back returns to it', async ({ page }) => {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/agency/agency-view/8');
  await page.getByRole('button', { name: 'Contactar con Valeria Montes' }).click();
  await expect(page.locator('com-messenger-view ion-title')).toHaveText('Valeria Montes');
  await page.getByLabel('Volver').filter({ visible: true }).click();
  await expect(page).toHaveURL('/app/agency/agency-view/8');
});
