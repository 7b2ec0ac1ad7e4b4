/*
 * Serves the general data interface: reading, searching, grouping and writing records of any
 * model, and calling the models' own methods. All routes end in run, which checks the rights, then
 * the sent values, then the fields asked for, and only then looks for the method. A model's own
 * method goes before the general one of the same name. General methods get their arguments by
 * position or name, narrowed to the visible records if the model defines such a limit.
 */
import { partnerOf } from '../data/mail';
import { isCustomer } from '../data/models';
import { Database, Domain, FieldList, MethodCall, Model, Row, Values } from '../orm/types';
import { toStored } from '../orm/values';
import { OdooFault, RouteCall, Routes } from '../server/types';
import { missing, readSentValues } from './sent-values';

/** Arguments of the general methods, given by position or by name. */
interface Arguments {
  ids?: number | number[];
  fields?: string[];
  values?: Values;
  domain?: Domain;
  /** The domain of a `name_search`. */
  args?: Domain;
  name?: string;
  operator?: string;
  groupby?: string[];
  order?: string | false;
  orderby?: string | false;
  offset?: number;
  limit?: number | false;
  context: Values;
}

interface GeneralMethod {
  /**
   * The order is the order of the positional arguments, so a new name belongs at the end.
   */
  takes: (keyof Arguments)[];
  run: (model: Model, args: Arguments, call: RouteCall) => unknown;
  /** Only the staff may call it. */
  changes?: boolean;
}

/**
 * Gives a list in all cases: 7 becomes [7], and undefined or null becomes [].
 */
const list = (ids: number | number[] | undefined): number[] => [ids ?? []].flat();

/**
 * The app sends false for "no order" or "no limit". Both become undefined here, as does a limit of
 * 0.
 */
const options = ({ order, orderby, offset, limit }: Arguments) => ({
  order: order || orderby || undefined,
  offset,
  limit: limit || undefined,
});

/** The initial values of a new record. Those in the context, such as "default_partner_id", take precedence. */
function initialValues(model: Model, context: Values, { db, session }: RouteCall): Values {
  // The prefix is cut off, so default_partner_id: 9 in the context gives partner_id: 9.
  const given = Object.entries(context)
    .filter(([key]) => key.startsWith('default_'))
    .map(([key, value]) => [key.slice('default_'.length), value]);
  // Later entries win: the general defaults, then those of the model's definition, then those of
  // the context.
  return {
    ...model.defaults(),
    ...model.definition.defaults?.({ db, session, context }),
    ...Object.fromEntries(given),
  };
}

const general: Record<string, GeneralMethod> = {
  read: { takes: ['ids', 'fields'], run: (model, { ids, fields }) => model.read(list(ids), fields) },
  search: {
    takes: ['domain', 'offset', 'limit', 'order'],
    run: (model, args) => model.search(args.domain, options(args)),
  },
  search_read: {
    takes: ['domain', 'fields', 'offset', 'limit', 'order'],
    run: (model, args) => model.searchRead(args.domain, args.fields, options(args)),
  },
  search_count: { takes: ['domain'], run: (model, { domain }) => model.count(domain) },
  read_group: {
    takes: ['domain', 'fields', 'groupby', 'offset', 'limit', 'orderby'],
    run: (model, args) => {
      const { domain = [], fields = [], groupby = [] } = args;
      // Without a grouping there is a single row with the totals of all matching records.
      if (!groupby.length) return [model.totals(domain, fields)];
      // Only the first field of the grouping is used.
      return model.readGroup(domain, fields, groupby[0], options(args));
    },
  },
  name_get: { takes: ['ids'], run: (model, { ids }) => model.nameGet(list(ids)) },
  name_search: {
    takes: ['name', 'args', 'operator', 'limit'],
    // A limit of false is passed as 0, while an absent one stays undefined and leaves the choice
    // to nameSearch. The operator is listed above to keep the limit in fourth place.
    run: (model, { name = '', args, limit }) => model.nameSearch(name, args, limit === false ? 0 : limit),
  },
  default_get: {
    takes: ['fields'],
    run: (model, { fields = [], context }, call) => {
      const values = initialValues(model, context, call);
      // Fields without an initial value are left out of the reply, not returned as false.
      const known = fields.filter((field) => field in values);
      // Relations are returned as plain ids.
      return Object.fromEntries(
        known.map((field) => [field, toStored(model.definition.fields?.[field], values[field])]),
      );
    },
  },
  fields_get: {
    takes: ['fields'],
    // Without a list of names all known fields are described. A name that the model does not
    // define gets the type "value".
    run: (model, { fields }) => {
      const known = model.definition.fields ?? {};
      const describe = (name: string) => {
        const { type, ...field } = known[name] ?? { type: 'value' };
        return { type, ...('model' in field && { relation: field.model }) };
      };
      return Object.fromEntries((fields ?? Object.keys(known)).map((name) => [name, describe(name)]));
    },
  },
  create: {
    takes: ['values'],
    changes: true,
    run: (model, { values, context }, call) => {
      // Sent values win over initial ones. The check sees the merged record and runs first, so a
      // refusal creates nothing.
      const all = { ...initialValues(model, context, call), ...values };
      model.definition.check?.(all);
      return model.create(all);
    },
  },
  write: {
    takes: ['ids', 'values'],
    changes: true,
    // Unlike in create, the check sees only the sent values, not the whole record.
    run: (model, { ids, values = {} }) => {
      model.definition.check?.(values);
      model.write(list(ids), values);
      return true;
    },
  },
  unlink: {
    takes: ['ids'],
    changes: true,
    run: (model, { ids }) => {
      model.unlink(list(ids));
      return true;
    },
  },
};

/** Limits the arguments to records that the user may see. */
function narrow(model: Model, args: Arguments, visible: Domain): Arguments {
  // The leaf on active accepts both values, so archived records count as visible too. Hidden ids
  // are dropped without an error and the sent order is kept: of [5, 3, 9] with 3 and 5 visible,
  // [5, 3] remains.
  const ids = list(args.ids);
  const seen = model.search([...visible, ['id', 'in', ids], ['active', 'in', [true, false]]]);
  return {
    ...args,
    ids: ids.filter((id) => seen.includes(id)),
    domain: [...visible, ...(args.domain ?? [])],
    args: [...visible, ...(args.args ?? [])],
  };
}

/** Throws unless the user may call the method. */
export function checkRights({ db, session }: RouteCall, model: Model, method: string): void {
  const { access = 'staff' } = model.definition;
  // A method outside the general table counts as a change, since nothing here tells what it does.
  const changes = !Object.hasOwn(general, method) || general[method].changes;
  const [user] = db.model('res.users').read([session.uid], ['share']);
  // Guests get by only with a general method that changes nothing, on a public model. Otherwise
  // they are asked to sign in again.
  if (!user && (access !== 'public' || changes)) throw new OdooFault('', 'session_expired');
  const isOwn = Object.hasOwn(model.definition.methods ?? {}, method);
  // Users marked as share are kept from staff models. On others they may read, but change
  // something only through a method that the model defines itself, so a plain write is refused
  // there.
  if (access === 'nobody' || (user?.['share'] && (access === 'staff' || (changes && !isOwn)))) {
    throw new OdooFault(`No tiene permiso para esta operación (${model.definition.name}).`, 'access_error');
  }
}

/** Like Odoo, refuses whole records if the user may not read one of the fields. */
function checkFields({ db, session }: RouteCall, { definition }: Model, asked: unknown[]): void {
  const [user] = db.model('res.users').read([session.uid], ['groups']);
  const groups = (user?.['groups'] || []) as string[];
  for (const [name, { group }] of Object.entries(definition.fields ?? {})) {
    // A field without a group is open to everyone who passed the check of the model.
    if (!group || !asked.includes(name) || groups.includes(group)) continue;
    throw new OdooFault(`No tiene permiso para leer "${name}" (${definition.name}).`, 'access_error');
  }
}

/** Checks what a request writes. The demo server's own code may write more loosely. */
function checkSent(db: Database, name: string, method: string, args: unknown[]): unknown[] {
  // For create the values come first, for write they follow the ids. Other methods keep their
  // arguments as sent.
  const [first, values] = args;
  if (method === 'create') return [readSentValues(db, name, first as Values)];
  if (method !== 'write') return args;
  // Days of recurrent meetings have texts as ids, which their model checks.
  const ids = list(first as number[]).filter((id) => typeof id === 'number');
  // One unknown id refuses the whole write, before any record is changed.
  if (db.model(name).read(ids, ['id']).length < ids.length) {
    throw missing();
  }
  return [first, readSentValues(db, name, values as Values)];
}

function run(call: RouteCall, name: string, method: string, sent: unknown[], kwargs: MethodCall['kwargs']): unknown {
  const { db, session, events } = call;
  const model = db.model(name);
  // The app reads empty relations as the administrator too. That needs no rights.
  const isNothing = method === 'read' && Array.isArray(sent[0]) && !sent[0].length;
  if (session.uid && kwargs.context['asAdmin'] && isNothing) return [];
  checkRights(call, model, method);
  const args = checkSent(db, name, method, sent);
  // In both methods the fields are the second argument, so one index serves for the two. They may
  // also come by name.
  if (/^(search_)?read$/.test(method)) checkFields(call, model, [args[1], kwargs['fields']].flat());
  const { fields = {}, methods = {}, visible } = model.definition;
  // Like Odoo, propose nothing after the change of a name that is no field.
  if (method === 'onchange' && !Object.hasOwn(fields, String(args[2]))) return {};
  // The model's own method gets the arguments without the narrowing that general methods get
  // below.
  if (Object.hasOwn(methods, method)) {
    return methods[method]({ db, session, events, args, kwargs });
  }
  if (!Object.hasOwn(general, method)) {
    throw new OdooFault(`'${name}' object has no attribute '${method}'`, 'internal_error');
  }
  const { takes, run } = general[method];
  // A position goes before a name. A null ends as undefined, so that the default values in the
  // methods apply.
  const named = Object.fromEntries(takes.map((key, index) => [key, args[index] ?? kwargs[key] ?? undefined]));
  const all: Arguments = { ...named, context: kwargs.context };
  // An empty domain means that the user sees everything, which saves the extra search in narrow.
  const seen = visible?.(partnerOf(db, session.uid), isCustomer(db, session)) ?? [];
  return run(model, seen.length ? narrow(model, all, seen) : all, call);
}

function callKw(call: RouteCall): unknown {
  // Names in the parameters win over those in the path, and the shorter routes rely on the
  // parameters for the rest.
  const { model, method, args, kwargs } = { ...call.path, ...call.params } as {
    model: string;
    method: string;
    args?: unknown[];
    kwargs?: Values;
  };
  return run(call, model, method, args ?? [], { ...kwargs, context: (kwargs?.['context'] ?? {}) as Values });
}

function searchRead(call: RouteCall) {
  const { model, sort, context, ...query } = call.params as { model: string; sort?: string; context?: Values } & {
    domain?: Domain;
    fields?: FieldList;
    offset?: number;
    limit?: number | false;
  };
  const kwargs = { ...query, order: sort, context: context ?? {} };
  const records = run(call, model, 'search_read', [], kwargs) as Row[];
  // Like Odoo, return a length of 0 for an empty page, even when earlier pages have records.
  return { length: records.length && run(call, model, 'search_count', [], kwargs), records };
}

function callButton(call: RouteCall): unknown {
  const { model, method, args } = call.params as { model: string; method: string; args: unknown[] };
  // Buttons send the context as the second argument, after the ids.
  return run(call, model, method, args, { context: (args[1] ?? {}) as Values });
}

export function datasetRoutes(routes: Routes): void {
  // `run` checks the rights, because some models are open to guests.
  const guests = { guests: true };
  routes.rpc('/web/dataset/call_kw', callKw, guests);
  routes.rpc('/web/dataset/call_kw/:model', callKw, guests);
  routes.rpc('/web/dataset/call_kw/:model/:method', callKw, guests);
  routes.rpc('/website_search/public/call_kw', callKw, guests);
  routes.rpc('/web/dataset/search_read', searchRead, guests);
  routes.rpc('/web/dataset/call_button', callButton);
}
