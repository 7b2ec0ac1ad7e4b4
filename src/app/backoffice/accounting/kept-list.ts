import { WholeList } from '../../form/whole-list';

/** A list that is read again whenever its page is entered. Until that is done, what was there can still be chosen. */
export class KeptList extends WholeList {
  override load(): Promise<void> {
    const earlier = this.entries();
    const reading = super.load();
    this.entries.set(earlier);
    return reading;
  }
}
