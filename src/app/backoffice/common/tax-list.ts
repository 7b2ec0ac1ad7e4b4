import { WholeList } from '../../form/whole-list';

/** A tax that can't be chosen any more stays, without a name. */
export class TaxList extends WholeList {
  override shown(value: unknown): unknown {
    const taxes = super.shown(value || []) as unknown[];
    return this.entries() ? taxes.map((tax) => (Object(tax) === tax ? tax : [tax, '--'])) : taxes;
  }
}
