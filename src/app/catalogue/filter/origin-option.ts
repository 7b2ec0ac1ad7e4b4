/** A place where an offer may be or start: a zone, a destination, a lodging. */
export interface OriginOption {
  id: number | string;
  text: string;
  model: string;
  group: { id: number | string; text: string };
  /** A unique key, since records of different models may have the same id. */
  vid: string;
}

export interface OriginGroup {
  id: number | string;
  text: string;
  children: Pick<OriginOption, 'id' | 'text' | 'model'>[] | false;
}

/**
 * Flattens the groups into one list of options. The server may put the search term itself first, with the id "term";
 * some routes do so twice. Such options among the first `termCount` are left out.
 */
export function getGroupedChildrenItems(groups: readonly OriginGroup[], termCount = 1): OriginOption[] {
  const options = groups.flatMap(({ id, text, children }) =>
    (children || []).map((child) => ({ ...child, group: { id, text }, vid: `${child.id}:${id}` })),
  );
  return options.filter(({ id }, index) => index >= termCount || id !== 'term');
}
