import { OdooUtils } from '../../core/lists/odoo-utils';
import { OdooService } from '../../core/server/odoo-service';

/** Presses a button of a record on the server, in exactly this context. Some buttons also ask for an id of the context. */
export function runButton<T = unknown>(
  odoo: OdooService,
  model: string,
  method: string,
  id: number,
  context: object,
  contextId?: number,
): Promise<T> {
  return OdooUtils.callButton(odoo, { model, method, domain_id: null, context_id: contextId, args: [[id], context] });
}
