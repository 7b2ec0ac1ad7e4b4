import { OdooService } from '../core/server/odoo-service';
import { Many2onePair } from '../core/server/records';

/** Reads the ids and names of all records that match the domain `args`. */
export const searchNames = (
  odoo: OdooService,
  model: string,
  args: unknown[],
  context: Record<string, unknown> = {},
): Promise<Many2onePair[]> =>
  odoo.callList(model, 'name_search', [], { name: '', args, operator: 'ilike', context, limit: 0 });
