/** The result of a load that a newer one has replaced. */
export const overtaken = Symbol('overtaken');

/** Makes sure that a list or view only uses the result of its newest load. */
export class LatestLoad {
  private newest = 0;

  /** Runs `load`. Resolves with `overtaken`, even if `load` fails, when a newer load has started meanwhile. */
  async run<T>(load: () => Promise<T>): Promise<T | typeof overtaken> {
    const mine = ++this.newest;
    try {
      const answer = await load();
      if (mine === this.newest) return answer;
    } catch (error) {
      // Callers show a mistake in the code like a lost connection.
      if (error instanceof Error) console.error(error);
      if (mine === this.newest) throw error;
    }
    return overtaken;
  }

  /** Ignores the result of a load that is still running. */
  drop(): void {
    this.newest++;
  }
}
