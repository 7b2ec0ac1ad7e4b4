import { staySignedIn } from './stay-signed-in';
import { expect, goBack, listen, openPage, press, test } from './walk';

test('the focus goes to the title of a new page, and back to what was pressed', async ({ page }) => {
  await page.goto('/');
  const card = page.locator('app-home').getByRole('button', { name: 'Valladolid' });
  await card.click();
  await expect(page.getByRole('heading', { name: 'Valladolid', level: 1 })).toBeFocused();
  await expect(page).toHaveTitle('Valladolid – Vostrel');
  await press(page, 'Siguiente');
  await expect(page.getByRole('heading', { name: 'Valladolid', level: 1 })).toHaveCount(0);
  await expect(page).toHaveTitle(/^(?!Valladolid).+ – Vostrel$/);
  await goBack(page);
  await expect(card).toBeFocused();

  const menu = page.locator('app-home').getByRole('button', { name: 'Menú' });
  await menu.click();
  await page.getByRole('button', { name: 'Configuración' }).click();
  await expect(page.locator('app-config ion-title')).toBeFocused();
  await goBack(page);
  await expect(menu).toBeFocused();

  // A page that has given the focus to its field keeps it there.
  const search = page.getByRole('button', { name: '¿Adónde vas?' }).last();
  await search.click();
  await expect(page.getByRole('searchbox')).toBeFocused();

  // Only who moves by keyboard needs a ring around the button.
  await page.keyboard.type('Cancún');
  await goBack(page);
  await expect(search).toBeFocused();
  await expect(page.locator('button:focus-visible')).toHaveCount(0);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('searchbox')).toBeFocused();
  await goBack(page);
  await expect(search).toBeFocused();
  await expect(page.locator('button:focus-visible')).toHaveCount(1);
});

test('a conversation that the user leaves gives the focus to the next one', async ({ page }) => {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/chat');
  const row = page.locator('app-channel-row').first();
  // The rows are sorted by their last messages.
  await expect(row.locator('time')).toBeVisible();
  await expect(page.locator('app-channel-row ion-skeleton-text')).toHaveCount(0);
  const name = await row.locator('h3').innerText();
  await row.getByRole('button', { name: /^Abandonar/ }).press('Enter');
  await expect(row).toBeFocused();
  await expect(row).not.toContainText(name);
});

test('after "Send" on a phone’s keyboard, Back draws no line around the button that opened the chat', async ({
  page,
}) => {
  await staySignedIn(page, 'cliente');
  await openPage(page, '/app/lodging/lodging-view/2');
  const chat = page.locator('app-lodging-view ion-button', { hasText: 'Chat' });
  await chat.click();
  await page.getByPlaceholder('Escriba algo').fill('Hola');
  await page.keyboard.press('Enter');
  await expect(page.locator('app-message-bubbles')).toContainText('Hola');
  await goBack(page);
  await expect(chat).toBeFocused();
  await expect(chat).not.toHaveClass(/ion-focused/);
});

test.describe('the staff', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'gerente'));

  test('a button that is gone leaves the focus in its place, on no other button and no field', async ({
    page,
    demo,
  }) => {
    await openPage(page, '/app/sales/quotation-view/3');
    const actions = page.locator('app-view-toolbar');
    await press(page, 'Confirmar Venta');
    await press(page, 'OK');
    await expect(actions.getByRole('button', { name: 'Crear Factura' })).toBeEnabled();
    await expect(actions.locator('div:focus')).toContainText('Crear Factura');
    await expect(actions.locator('div:focus')).toHaveCSS('outline-style', 'none');

    demo.db.model('purchase.order').write([100], { state: 'draft' });
    await openPage(page, '/app/purchases/order-edit/100');
    const lines = page.locator('crm-purchase-product-list');
    await press(page, 'Agregar');
    await expect(lines).toBeFocused();
    // The next tap may be on a field.
    await press(lines, 'CANCELAR');
    await press(page, 'Agregar');
    // Ionic copies a field while it scrolls.
    const name = lines.getByLabel('Descripción').first();
    await name.click();
    await page.keyboard.type('Cena');
    await expect(name).toBeFocused();
    await expect(name).toHaveValue('Cena');
  });

  test('"Next" says which record one sees now', async ({ page, demo }) => {
    demo.db.model('sale.order').write([3, 5], { partner_id: 10, state: 'sent' });
    for (const [path, view, ids] of [
      ['/app/lodging/lodging-view/', 'app-lodging-view', [2, 3]],
      ['/app/sales/quotation-view/', 'app-quotation-view', [3, 5]],
      ['/app/myaccount/myprocedures-view/', 'app-myprocedures-view', [3, 5]],
    ] as const) {
      await openPage(page, path + ids[0], { itemsPages: ids });
      const name = page.locator(view).getByRole('heading', { level: 1 });
      await expect(name).toBeVisible();
      const said = await listen(page);
      await press(page.locator(view), 'Siguiente');
      await expect(page.locator(view).getByText('2/2', { exact: true })).toBeVisible();
      expect((await said()).sort()).toEqual(['2/2', await name.innerText()]);
    }
  });

  test('a form that is not saved says why, each time', async ({ page }) => {
    await openPage(page, '/app/sales/lead-add');
    for (const attempt of ['first', 'second']) {
      await page.locator('app-lead-edit').getByRole('button', { name: 'GUARDAR' }).click();
      await expect(page.locator('div:focus'), attempt).toContainText('obligatorio');
    }
  });
});
