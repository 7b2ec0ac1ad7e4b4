import { Database, Field, Values } from '../orm/types';
import { OdooFault } from '../server/types';

/** Odoo doesn't check these values: it crashes with an error text of Python or of its database. */
const crash = (text: string): OdooFault => new OdooFault(text, 'internal_error');

const isCommand = Array.isArray;

/**
 * Returns the values of a `create` or `write` request as Odoo understands them, and throws for those that Odoo refuses.
 * The demo server's own code may write pairs and plain ids.
 */
export function readSentValues(db: Database, model: string, values: Values): Values {
  const { fields = {} } = db.model(model).definition;
  const read = (name: string, value: unknown) => {
    const field = Object.hasOwn(fields, name) ? fields[name] : undefined;
    return !field || field.compute || !value ? value : readSentValue(db, name, field, value);
  };
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, read(name, value)]));
}

function readSentValue(db: Database, name: string, field: Field, value: unknown): unknown {
  switch (field.type) {
    case 'one2many':
    case 'many2many': {
      const commands = value as unknown[];
      if (field.type === 'one2many' && !commands.every(isCommand)) throw crash("'int' object is not subscriptable");
      // Odoo ignores plain ids, and reports success.
      return commands
        .filter(isCommand)
        .map(([code, id, linked]) => [code, id, code < 2 ? readSentValues(db, field.model, linked) : linked]);
    }
    case 'many2one':
      if (!/^\d+$/.test(String(value)) || typeof value === 'object') throw crash(`can't adapt the value of ${name}`);
      return Number(value);
    case 'number':
      if (Number.isNaN(Number(value))) throw crash(`could not convert string to float: '${value}'`);
      return value;
    case 'date':
      if (!/^\d{4}-\d\d-\d\d/.test(String(value))) throw crash(`time data '${value}' does not match format '%Y-%m-%d'`);
      return value;
    case 'datetime':
      if (!/^\d{4}-\d\d-\d\d( \d\d?:\d\d:\d\d|$)/.test(String(value))) {
        throw crash(`time data '${value}' does not match format '%Y-%m-%d %H:%M:%S'`);
      }
      return value;
    case 'selection':
      if (!field.codes.includes(String(value))) throw crash(`Wrong value for ${name}: '${value}'`);
      return value;
    default:
      return value;
  }
}
