/** What a load answers once a newer one has taken over. */
export const overtaken = Symbol('overtaken');

/** Numbers the loads of a list or a view, so that only the answer to the newest one is used. */
export class LatestLoad {
  private newest = 0;

  /** Runs `load`; answers `overtaken`, whatever became of it, when a newer load has started meanwhile. */
  async run<T>(load: () => Promise<T>): Promise<T | typeof overtaken> {
    const mine = ++this.newest;
    try {
      const answer = await load();
      if (mine === this.newest) return answer;
    } catch (error) {
      if (mine === this.newest) throw error;
    }
    return overtaken;
  }

  /** Whatever is still under way counts no more. */
  drop(): void {
    this.newest++;
  }
}
