import { OdooService } from '../../../core/server/odoo-service';
import { OdooUtils } from '../../../core/server/odoo-utils';

/** The request context that names the record from which a wizard or a form was opened. */
export const openedFrom = (model: string, id: number) => ({ active_model: model, active_id: id, active_ids: [id] });

/** Runs the action of a record's button on the server, with exactly this context. Some actions need `contextId` too. */
export function runButton<T = unknown>(
  odoo: OdooService,
  model: string,
  method: string,
  id: number,
  context: object,
  contextId?: number,
  timeout?: number,
): Promise<T> {
  const params = { model, method, domain_id: null, context_id: contextId, args: [[id], context] };
  return OdooUtils.callButton(odoo, params, timeout);
}
