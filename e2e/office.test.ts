import { Locator, Page } from '@playwright/test';
import { staySignedIn } from './stay-signed-in';
import { expect, goBack, scrollToEnd, test } from './walk';

const button = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true });

/** Opens a list from the management group of the menu. */
async function openList(page: Page, name: string): Promise<void> {
  const menu = page.locator('ion-menu');
  await menu.evaluate((menu: HTMLIonMenuElement) => menu.open());
  const entry = menu.getByText(name, { exact: true });
  // The menu expands the group of the current page by itself.
  await expect(async () => {
    if (!(await entry.isVisible())) await menu.getByText('Gestión').click();
    await expect(entry).toBeVisible({ timeout: 1000 });
  }).toPass();
  await entry.click();
  await expect(menu).toBeHidden();
}

test.beforeEach(async ({ page }) => {
  await staySignedIn(page, 'gerente');
  await page.goto('/');
});

test('Back returns to the same place, search and groups in the list of leads', async ({ page, demo }) => {
  const list = page.locator('app-lead-list');
  const cards = list.locator('app-record-card');
  const view = page.locator('app-lead-view');
  const search = list.getByRole('searchbox');
  const openTab = async (name: string, url: string) => {
    await page.getByRole('tab', { name }).click();
    await expect(page).toHaveURL(url);
  };
  await openTab('Hoteles', '/app/lodging/lodging');
  await openList(page, 'Iniciativas');
  await expect(cards).toHaveCount(15);
  await scrollToEnd(list);
  await expect(cards).toHaveCount(30);
  await cards.nth(19).getByLabel('Abrir').click();
  await expect(view).toContainText('20/42');
  for (const position of ['21/42', '22/42']) {
    await view.getByLabel('Siguiente').click();
    await expect(view).toContainText(position);
  }
  // After Back from a page of the menu, the view still shows the same record.
  await openList(page, 'Clientes');
  await expect(page).toHaveURL('/app/sales/clients');
  await goBack(page);
  await expect(view).toContainText('22/42');

  const id = Number(page.url().split('/').pop());
  demo.db.model('crm.lead').write([id], { name: 'Bodas de oro' });
  await openTab('Hoteles', '/app/lodging/lodging');
  await goBack(page);
  await button(view, 'Volver').click();
  await expect(cards.nth(19)).toContainText('Bodas de oro');
  await expect(cards.nth(19)).toBeInViewport();
  await expect(cards).toHaveCount(30);

  // Back keeps the search, while the menu opens the list without it.
  await search.fill('luna ');
  await expect(cards).toHaveCount(6);
  await cards.first().getByLabel('Editar').click();
  await button(page.locator('app-lead-edit'), 'GUARDAR').click();
  await expect(page).toHaveURL('/app/sales/leads');
  await expect(cards).toHaveCount(6);
  await openList(page, 'Clientes');
  await expect(page).toHaveURL('/app/sales/clients');
  await goBack(page);
  await expect(search).toHaveValue('luna ');
  await expect(cards).toHaveCount(6);
  const groups = list.locator('button.group');
  await list.getByRole('button', { name: /^Agrupar/ }).click();
  await page.getByRole('radio', { name: 'Equipo de Ventas' }).click();
  await button(page, 'OK').click();
  await expect(groups).not.toHaveCount(0);
  const titles = await groups.allTextContents();
  await openList(page, 'Clientes');
  await expect(page).toHaveURL('/app/sales/clients');
  await goBack(page);
  await expect(page).toHaveURL('/app/sales/leads');
  await expect(groups).toHaveText(titles);
  await expect(groups.first()).toBeVisible();
  await openList(page, 'Clientes');
  await expect(page).toHaveURL('/app/sales/clients');
  await openList(page, 'Iniciativas');
  await expect(cards).toHaveCount(15);
  await expect(search).toHaveValue('');
});

test("a client's opportunities open in a page of their own, next to the list of all", async ({ page }) => {
  const lists = page.locator('app-opportunity-list:not(.ion-page-hidden)');
  const opportunity = page.locator('app-opportunity-view');
  const client = page.locator('app-client-view');
  // In the second round, the menu is opened from the client's opportunities.
  for (let round = 0; round < 2; round++) {
    await openList(page, 'Oportunidades');
    await expect(lists.locator('app-record-card')).toHaveCount(15);
    await lists.getByLabel('Abrir Incentivo para el equipo').click();
    await opportunity.getByRole('button', { name: 'Bodegas Tres Ríos' }).click();
    await client.getByRole('button', { name: 'Oportunidades' }).click();
    await expect(lists.locator('app-record-card')).toHaveCount(3);
  }
  await openList(page, 'Iniciativas');
  await button(page.locator('app-lead-list'), 'Volver').click();
  await expect(lists.locator('app-record-card')).toHaveCount(3);
  for (const [left, before] of [
    [lists, '/app/sales/client-view/956'],
    [client, '/app/sales/opportunity-view/24'],
    [opportunity, '/app/sales/opportunitys'],
    [lists, '/app/home'],
  ] as const) {
    await button(left, 'Volver').click();
    await expect(page).toHaveURL(before);
  }
});

test('a form with unsaved input asks before it closes', async ({ page }) => {
  const list = page.locator('app-lead-list');
  const form = page.locator('app-lead-edit');
  const name = page.getByLabel('Nombre', { exact: true });
  const question = page.locator('ion-alert', { hasText: '¿Salir sin guardar?' });
  const openMenu = async (entry: string) => {
    await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
    await page.locator('ion-menu').getByText(entry, { exact: true }).click();
  };
  const openAnew = async () => {
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await openList(page, 'Iniciativas');
    await button(list, 'Agregar').click();
  };
  await openList(page, 'Iniciativas');
  await button(list, 'Agregar').click();
  await button(form, 'Volver').click();
  await button(list, 'Agregar').click();
  await name.fill('Bodas de oro');
  for (const leave of [() => button(form, 'Volver').click(), () => goBack(page), () => openMenu('Salir'), openAnew]) {
    await leave();
    await button(question, 'CANCELAR').click();
    await expect(question).toHaveCount(0);
    await expect(page).toHaveURL('/app/sales/lead-add');
    await expect(name).toHaveValue('Bodas de oro');
  }
  // A page from the menu opens above the form without closing it.
  await openMenu('Lugares');
  await expect(page).toHaveURL('/app/place/place');
  await goBack(page);
  await expect(name).toHaveValue('Bodas de oro');
  // Discarded input doesn't reappear.
  await button(form, 'Volver').click();
  await button(question, 'OK').click();
  await button(list, 'Agregar').click();
  await expect(name).toHaveValue('');
  await name.fill('Bodas de oro');
  await button(page, 'GUARDAR').click();
  await expect(list.locator('app-record-card').first()).toContainText('Bodas de oro');
  await expect(list).toContainText('1 - 15 / 43');
  await goBack(page);
  await expect(page).toHaveURL('/app/home');

  await openList(page, 'Iniciativas');
  await button(list, 'Agregar').click();
  await name.fill('Bodas de plata');
  // Logging out asks only once for all open forms.
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page).toHaveURL('/app/home');
  await openMenu('Mi cuenta');
  await button(page.locator('app-myaccount'), 'Editar').click();
  await page.locator('app-profile-edit').getByLabel('Teléfono').fill('556');
  await openMenu('Salir');
  await button(question, 'OK').click();
  await expect(page).toHaveURL('/login');
});

for (const timezoneId of ['America/Mexico_City', 'Asia/Tokyo']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('an opportunity sends only the changed fields', async ({ page, demo }) => {
      const record = { name: 'Bodas de plata', date_deadline: '2020-05-01', tag_ids: [[6, false, [3, 5, 8]]] };
      demo.db.model('crm.lead').write([31], { ...record, user_id: 7, team_id: 2, next_activity_id: false });
      // A stored number above the limit of its field doesn't prevent a save.
      demo.db.model('crm.lead').write([31], { probability: 150 });
      const card = page.locator('app-record-card', { hasText: record.name });
      const tags = page.locator('ion-item', { hasText: 'Etiquetas' });
      await openList(page, 'Oportunidades');
      await card.getByLabel('Editar').click();
      await expect(page.locator('app-opportunity-edit')).toContainText('01/05/2020');
      const choose = async (...names: string[]) => {
        await tags.click();
        for (const name of names) await page.getByRole('option', { name, exact: true }).click();
        await button(page, 'OK').click();
        await expect(page.locator('ion-modal.show-modal')).toHaveCount(0);
        await button(page, 'GUARDAR').click();
      };
      await choose('Repite');
      await expect(page).toHaveURL('/app/sales/opportunitys');
      await expect(card).toContainText('01/05/20');

      await card.getByLabel('Editar').click();
      await choose('Grupo grande', 'Presupuesto');
      await expect(page.getByText('El campo Etiquetas es obligatorio')).toBeVisible();
      const writes = demo.asked({ model: 'crm.lead', method: 'write' }).map(({ args }) => args);
      expect(writes).toEqual([[[31], { id: 31, tag_ids: [[6, false, [3, 8]]] }]]);
    });
  });
}
