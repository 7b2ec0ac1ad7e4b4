import { Domain, Field, MethodCall, ModelDefinition, Row } from '../orm/types';
import { slug } from './values';

export const one = (model: string): Field => ({ type: 'many2one', model });
export const many = (model: string): Field => ({ type: 'many2many', model });

/** A model of names alone, whose ids follow the list. */
export const named = (
  name: string,
  names: string[],
  access: ModelDefinition['access'] = 'public',
): ModelDefinition => ({
  name,
  access,
  records: names.map((text, index) => ({ id: index + 1, name: text })),
});

/** What a button answers when there is nothing more to do. */
export const done = { type: 'ir.actions.act_window_close' };

/** How many records of another model belong to this one. */
export const countOf = (model: string, domain: (id: number) => Domain): Field => ({
  type: 'number',
  compute: ({ id }, db) => db.model(model).count(domain(id)),
});

/** The offers of a kind that belong to a record. Flights are sold by their own search alone. */
export const ownOffers = (relation: string, id: number, serviceType: string): Domain => [
  [relation, 'in', [id]],
  ['service_type', '=', serviceType],
  ['product_type', '!=', 'flight'],
];

/** How many offers of each kind belong to a record; `relation` leads from the offer to it. */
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

/** The address of a record's page on the website, which links and shares carry. */
export const websiteUrl = (path: string): Field => ({
  type: 'value',
  compute: ({ id, name }: Row) => `${path}/${slug(String(name))}-${id}`,
});

/** Counts a visit of the app. */
export const setAppViewed =
  (model: string) =>
  ({ db, args }: MethodCall): boolean => {
    for (const { id, views } of db.model(model).read(args[0] as number[], ['views'])) {
      db.model(model).write([id], { views: Number(views) + 1 });
    }
    return true;
  };
