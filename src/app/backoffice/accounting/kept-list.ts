import { WholeList } from '../../form/whole-list';

/** Keeps its entries while it reloads, so that the user can already choose one. */
export class KeptList extends WholeList {
  override load(): Promise<void> {
    const earlier = this.entries();
    const reading = super.load();
    this.entries.set(earlier);
    return reading;
  }
}
