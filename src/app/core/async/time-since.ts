/** Milliseconds since a time, or until it if the phone's clock has been set back meanwhile. */
export const timeSince = (time: number): number => Math.abs(Date.now() - time);
