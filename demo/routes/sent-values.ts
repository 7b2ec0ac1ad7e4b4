import { Database, Field, Values } from '../orm/types';
import { OdooFault } from '../server/types';

export const missing = () => new OdooFault('El registro no existe o se ha eliminado.', 'missing_error');

/** The forms in which Odoo takes single values. From a date it takes the day, and ignores what follows. */
const forms: Partial<Record<Field['type'], RegExp>> = {
  many2one: /^\d+$/,
  number: /^[-+]?[\d.]+(e[-+]?\d+)?$/i,
  date: /^\d{4}-\d\d-\d\d/,
  datetime: /^\d{4}-\d\d-\d\d( \d\d?:\d\d:\d\d|$)/,
};

/**
 * Returns the values of a `create` or `write` request as Odoo understands them, and throws for those that Odoo refuses.
 * The demo server's own code may write pairs and plain ids.
 */
export function readSentValues(db: Database, model: string, values: Values): Values {
  const { fields = {} } = db.model(model).definition;
  const read = (name: string, value: unknown) => {
    const field = Object.hasOwn(fields, name) ? fields[name] : undefined;
    return !field || field.compute || !value ? value : readSentValue(db, field, value);
  };
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, read(name, value)]));
}

function readSentValue(db: Database, field: Field, value: unknown): unknown {
  if (field.type === 'one2many' || field.type === 'many2many') {
    const commands = value as unknown[];
    if (field.type === 'one2many' && !commands.every(Array.isArray)) {
      throw new OdooFault("'int' object is not subscriptable", 'internal_error');
    }
    const isMissing = ([code, id]: unknown[]) =>
      Number(code) > 0 && !!id && !db.model(field.model).read([id as number]).length;
    if (field.type === 'one2many' && (commands as unknown[][]).some(isMissing)) throw missing();
    // Odoo ignores plain ids in many-to-many fields, and reports success.
    return commands
      .filter(Array.isArray)
      .map(([code, id, linked]) => [code, id, code < 2 ? readSentValues(db, field.model, linked) : linked]);
  }
  const isCode = field.type !== 'selection' || field.codes.includes(String(value));
  const form = forms[field.type];
  if (!isCode || (form && (typeof value === 'object' || !form.test(String(value))))) {
    throw new OdooFault(`Wrong value for a field of type ${field.type}: '${value}'`, 'internal_error');
  }
  return field.type === 'many2one' ? Number(value) : value;
}
