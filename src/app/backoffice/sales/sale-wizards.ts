/*
 * Runs two server wizards for an order. Both functions create a wizard record first and then press
 * its button through runButton, because the button needs the id of an existing record. The order
 * reaches the wizard through the context and not as a field value.
 */
import { OdooService } from '../../core/server/odoo-service';
import { openedFrom, runButton } from '../common/server/run-button';

/** Creates the invoice for a whole order. */
export async function createInvoice(odoo: OdooService, order: number): Promise<unknown> {
  const model = 'sale.advance.payment.inv';
  const values = {
    advance_payment_method: 'all',
    product_id: false,
    amount: 0,
    deposit_account_id: false,
    deposit_taxes_id: [],
  };
  const opened = openedFrom('sale.order', order);
  const created = await odoo.callCreate<number>(model, 'create', [values], { context: opened });
  const fields = ['count', 'product_id', 'deposit_taxes_id', 'advance_payment_method', 'amount', 'deposit_account_id'];
  // The create call returns only an id, so the new record is read back by it, and the single row
  // supplies the wizard's id.
  const [wizard] = await odoo.callList<{ id: number }>(model, 'search_read', [
    [['id', 'in', [created]]],
    [...fields, 'display_name', '__last_update'],
  ]);
  const { uid, lang } = odoo.getContext();
  // Entries of the opening context replace params if they share the key, and the user's language
  // is set last.
  const context = { params: { id: order, model: 'data.order', _push_me: false }, ...opened, lang };
  return runButton(odoo, model, 'create_invoices', wizard.id, context, uid);
}

/** Creates the purchases from vendors for an order. */
export async function generatePurchase(odoo: OdooService, order: number): Promise<unknown> {
  const model = 'purchase.wizard';
  const context = {
    ...openedFrom('sale.order', order),
    default_sale_order_id: order,
    search_disable_custom_filters: true,
  };
  // The server works out the lines from the order in the context. Only line_ids is used from the
  // answer, and it goes unchanged into the new wizard.
  const { line_ids } = await odoo.call<{ line_ids: unknown }>(model, 'default_get', [['sale_order_id', 'line_ids']], {
    context,
  });
  const wizard = await odoo.callCreate<number>(model, 'create', [{ line_ids }], { context });
  const { uid, lang } = odoo.getContext();
  return runButton(odoo, model, 'action_apply', wizard, { ...context, lang }, uid);
}
