import { staySignedIn } from './stay-signed-in';
import { expect, openPage, test } from './walk';

/** A text field and, if there is one, a number field in each kind of form. */
const forms = [
  { login: 'gerente', path: 'sales/lead-edit/101', text: 'Nombre' },
  { login: 'gerente', path: 'sales/opportunity-edit/31', text: 'Nombre', number: 'Ingreso Previsto' },
  { login: 'gerente', path: 'sales/meeting-add', text: 'Nombre', number: 'Duración' },
  { login: 'gerente', path: 'sales/payment-edit/1', text: 'Concepto', number: 'A pagar' },
  { login: 'gerente', path: 'purchases/order-edit/100', text: 'Referencia' },
  { login: 'cliente', path: 'profile/profile-edit/9', text: 'Nombre' },
];

test('each form takes what is typed letter by letter', async ({ demo, context }) => {
  demo.db.model('account.payment').write([1], { state: 'draft' });
  demo.db.model('purchase.order').write([100], { state: 'draft' });
  for (const { login, path, text, number } of forms) {
    const page = await context.newPage();
    await staySignedIn(page, login);
    await openPage(page, `/app/${path}`);
    const form = page.locator('app-edit-form');
    for (const [label, typed] of [
      [text, 'Luna de miel'],
      [number, '19'],
    ]) {
      if (!label) continue;
      const field = form.getByLabel(label).first();
      await field.fill('');
      await field.pressSequentially(typed!);
      await expect(field, path).toHaveValue(typed!);
    }
    await page.close();
  }
});
