import { isRolledBack } from '../server/server-error';
import { DialogService } from './dialog-service';
import { UserText } from './user-text';

/** Stores something new, such as a message. Asks before a repetition that could store it twice. */
export class StoreAttempts {
  /** Whether an attempt is still running, or has ended without a clear response. */
  mayBeStored = false;

  constructor(private readonly dialogs: DialogService) {}

  /** Resolves with false if the user doesn't want to repeat an attempt. The parameters are translation keys. */
  async mayStart(header = 'MAIL_MESSAGE_AGAIN_TITLE', message = 'MAIL_MESSAGE_AGAIN_MSG'): Promise<boolean> {
    return !this.mayBeStored || this.dialogs.confirm(header, message);
  }

  async run<T>(store: () => Promise<T>): Promise<T> {
    const before = this.mayBeStored;
    this.mayBeStored = true;
    try {
      const answer = await store();
      this.mayBeStored = false;
      return answer;
    } catch (error) {
      // The app itself has stopped the attempt.
      if (error instanceof UserText || isRolledBack(error)) this.mayBeStored = before;
      throw error;
    }
  }
}
