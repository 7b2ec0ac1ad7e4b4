import { WholeList } from '../../../form/whole-list';

/** Keeps taxes that can no longer be chosen, and shows "--" for their names. */
export class TaxList extends WholeList {
  override shown(value: unknown): unknown {
    const taxes = super.shown(value || []) as unknown[];
    return this.entries() ? taxes.map((tax) => (Object(tax) === tax ? tax : [tax, '--'])) : taxes;
  }
}
