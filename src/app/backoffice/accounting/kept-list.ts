import { WholeList } from '../common/whole-list';

/** A list that is read again whenever its page is entered. When that fails, what was there can still be chosen. */
export class KeptList extends WholeList {
  override async load(): Promise<void> {
    const earlier = this.entries();
    try {
      await super.load();
    } catch (error) {
      this.entries.set(earlier);
      throw error;
    }
  }
}
