/** Where an offer may lie or start: a zone, a destination, a lodging. */
export interface OriginOption {
  id: number | string;
  text: string;
  model: string;
  group: { id: number | string; text: string };
  /** Tells it from the others: ids of different models may be the same. */
  vid: string;
}

export interface OriginGroup {
  id: number | string;
  text: string;
  children: Pick<OriginOption, 'id' | 'text' | 'model'>[] | false;
}

/**
 * The options of all groups, in their order. The server may begin with the text that it was asked for, which is no place;
 * where it looks in two ways it may do so twice.
 */
export function getGroupedChildrenItems(groups: readonly OriginGroup[], texts = 1): OriginOption[] {
  const options = groups.flatMap(({ id, text, children }) =>
    (children || []).map((child) => ({ ...child, group: { id, text }, vid: `${child.id}:${id}` })),
  );
  return options.filter(({ id }, index) => index >= texts || id !== 'term');
}
