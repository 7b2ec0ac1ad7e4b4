/** Random numbers that are the same for the same seed. */
export class Random {
  private state = 2166136261;

  constructor(seed: string) {
    for (const letter of seed) this.state = Math.imul(this.state ^ letter.charCodeAt(0), 16777619);
    // Otherwise similar seeds such as "…/12" and "…/13" would start with similar numbers.
    this.state = Math.imul(this.state ^ (this.state >>> 15), 0x85ebca6b);
    this.state ^= this.state >>> 13;
  }

  between(low: number, high: number): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return low + (((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32) * (high - low);
  }

  pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.between(0, list.length))];
  }

  chance(share = 0.5): boolean {
    return this.between(0, 1) < share;
  }
}
