import { Database, Domain, Field, MethodCall, ModelDefinition, Row, Session } from '../orm/types';
import { slug } from './values';

export const one = (model: string): Field => ({ type: 'many2one', model });
export const many = (model: string): Field => ({ type: 'many2many', model });
/** A field that holds one of these codes. */
export const oneOf = (...codes: string[]): Field => ({ type: 'selection', codes });

/** A model whose records have only a name, which is translated. The ids follow the order of the names. */
export const named = (
  name: string,
  names: string[],
  access: ModelDefinition['access'] = 'public',
): ModelDefinition => ({
  name,
  access,
  translated: ['name'],
  records: names.map((text, index) => ({ id: index + 1, name: text })),
});

/** The result of a button that opens nothing. */
export const done = { type: 'ir.actions.act_window_close' };

/** Whether the user has an account, but no rights of the staff. */
export const isCustomer = (db: Database, { uid }: Session): boolean =>
  db.model('res.users').read([uid], ['share'])[0]?.['share'] === true;

/** A field that counts the related records in another model. */
export const countOf = (model: string, domain: (id: number) => Domain): Field => ({
  type: 'number',
  compute: ({ id }, db) => db.model(model).count(domain(id)),
});

/** A field that needs the right "Billing", which accountants have. */
export const forBilling = (field: Field): Field => ({ ...field, group: 'account.group_account_user' });

/** The offers of a kind that belong to a record, without flights, which have their own search. */
export const ownOffers = (relation: string, id: number, serviceType: string): Domain => [
  [relation, 'in', [id]],
  ['service_type', '=', serviceType],
  ['product_type', '!=', 'flight'],
];

/** Fields that count a record's offers of each kind. `relation` is the offer's field for the record. */
export function offerCounts(relation: string): Record<string, Field> {
  const count = (serviceType: string): Field =>
    countOf('product.template', (id) => ownOffers(relation, id, serviceType));
  return {
    package_count_front: count('package'),
    excursion_count_front: count('tour'),
    lodging_count_front: count('lodging'),
    transport_count: count('transport'),
    activity_count: count('activity'),
    assistance_count: count('assistance'),
  };
}

/** The path of a record's page on the website, used in links and shares. */
export const websiteUrl = (path: string): Field => ({
  type: 'value',
  compute: ({ id, name }: Row) => `${path}/${slug(String(name))}-${id}`,
});

/** Adds a view from the app. */
export const setAppViewed =
  (model: string) =>
  ({ db, args }: MethodCall): boolean => {
    for (const { id, views } of db.model(model).read(args[0] as number[], ['views'])) {
      db.model(model).write([id], { views: Number(views) + 1 });
    }
    return true;
  };
