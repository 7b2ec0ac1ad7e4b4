import { Injectable, signal } from '@angular/core';

/** What is being done with records. It goes on when the page that has asked for it is gone. */
@Injectable({ providedIn: 'root' })
export class RecordChanges {
  private readonly underWay = signal<ReadonlyMap<string, Promise<void>>>(new Map());

  /** Ends with the change of this record, whatever becomes of it; undefined where nothing is being done. */
  of(record: string): Promise<void> | undefined {
    return this.underWay().get(record);
  }

  add(record: string, change: Promise<unknown>): void {
    const end = () => this.underWay.update((all) => new Map([...all].filter(([, one]) => one !== ended)));
    const ended: Promise<void> = change.then(end, end);
    this.underWay.update((all) => new Map([...all, [record, ended]]));
  }
}
