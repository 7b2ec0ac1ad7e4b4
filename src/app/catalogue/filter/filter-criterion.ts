import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';

/** A piece of what a criterion's field shows. */
export interface FieldPart {
  icon: string;
  /** By how many degrees the icon is turned. */
  tilt?: number;
  /** What it is about: a translation key. */
  label: string;
  /** In large type. */
  figure?: string | number;
  /** Below each other; undefined while the server is being asked. */
  lines?: readonly (string | undefined)[];
}

/** One of the things that the user can say about a list. It is made where `inject` works. */
export abstract class FilterCriterion {
  /** A translation key. */
  abstract readonly caption: string;
  /** Its field is as narrow as can be, and shows no label. */
  readonly isCompact: boolean = true;

  parts(): readonly FieldPart[] {
    return [];
  }

  /** What is chosen, for a chip; nothing while it is as at the start. */
  names(): readonly string[] {
    return [];
  }

  /** Lets the user choose, maybe beside what was tapped; answers whether the list is to follow. */
  choose?(tap: Event): Promise<boolean>;

  /** What the server is asked for by keys that only this list knows. */
  query(): AppListQuery {
    return {};
  }

  /** What it is asked for by conditions on the records. */
  domain(): Domain {
    return [];
  }

  abstract clear(): void;
}
