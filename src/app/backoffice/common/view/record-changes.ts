import { inject, Injectable, signal } from '@angular/core';
import { UserService } from '../../../core/session/user-service';

/** The running changes of records. They continue after the page that started them has closed. */
@Injectable({ providedIn: 'root' })
export class RecordChanges {
  private readonly running = signal<ReadonlyMap<string, Promise<void>>>(new Map());

  constructor() {
    const users = inject(UserService);
    // Requests from before a sign-out never settle. They would lock their records until the app restarts.
    users.getUserState().subscribe(() => {
      if (!users.isLogin()) this.running.set(new Map());
    });
  }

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
