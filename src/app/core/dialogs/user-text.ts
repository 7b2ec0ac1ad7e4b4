import { ServerError } from '../server/server-error';

/**
 * An error whose message tells the user what has gone wrong: a text or a translation key. Without one, the user sees the
 * text for a lost connection.
 */
export class UserText extends Error {}

/** A record that was to be read no longer exists, or the user may not see it. */
export class RecordGone extends UserText {
  constructor() {
    super('COMUN_LOADING_DATA_CLEAR');
  }
}

/** Logs a mistake in the code, for which users only see the text for a lost connection. */
export function logMistake(error: unknown): void {
  if (error instanceof Error && !(error instanceof ServerError) && !(error instanceof UserText)) console.error(error);
}
