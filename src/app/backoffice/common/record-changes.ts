import { Injectable, signal } from '@angular/core';

/** The running changes of records. They continue after the page that started them has closed. */
@Injectable({ providedIn: 'root' })
export class RecordChanges {
  private readonly running = signal<ReadonlyMap<string, Promise<void>>>(new Map());

  /** Resolves when the running change of the record has succeeded or failed; undefined if none is running. */
  of(record: string): Promise<void> | undefined {
    return this.running().get(record);
  }

  add(record: string, change: Promise<unknown>): void {
    const end = () => this.running.update((all) => new Map([...all].filter(([, one]) => one !== ended)));
    const ended: Promise<void> = change.then(end, end);
    this.running.update((all) => new Map([...all, [record, ended]]));
  }
}
