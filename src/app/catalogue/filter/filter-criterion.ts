import { Domain } from '../../core/server/records';
import { AppListQuery } from '../services/catalogue-query';

/** A part of the button that shows a criterion. */
export interface FieldPart {
  icon: string;
  /** Rotates the icon, in degrees. */
  tilt?: number;
  /** A translation key. */
  label: string;
  /** A number in large type. */
  figure?: string | number;
  /** Lines of text. An undefined line shows a spinner while its text loads. */
  lines?: readonly (string | undefined)[];
}

/** One criterion of a list's filter. Create it in an injection context. */
export abstract class FilterCriterion {
  /** A translation key. */
  abstract readonly caption: string;
  /** The criterion's button is as narrow as possible, without a visible label. */
  readonly isCompact: boolean = true;

  parts(): readonly FieldPart[] {
    return [];
  }

  /** The chosen values, for a chip. Empty while the criterion has its initial value. */
  names(): readonly string[] {
    return [];
  }

  /** Opens a dialog or a popover beside the tapped button. Resolves with true if the list must reload. */
  choose?(tap: Event): Promise<boolean>;

  /** Parameters that the route of the list must know. For fields of the records, use `domain` instead. */
  query(): AppListQuery {
    return {};
  }

  /** Conditions on any fields of the records. */
  domain(): Domain {
    return [];
  }

  abstract clear(): void;

  /** For a dialog whose taps change the criterion at once: resolves with true if it has another value at the end. */
  protected async isChangedBy(dialog: Promise<unknown>): Promise<boolean> {
    const before = JSON.stringify(this.query());
    await dialog;
    return JSON.stringify(this.query()) !== before;
  }
}
