import { Capacitor } from '@capacitor/core';
import { Badge } from '@capawesome/capacitor-badge';

/**
 * Shows a number on the app's icon where the system supports it and the user allows it; 0 removes it. An iPhone asks the
 * user for the permission the first time that `mayAsk` is set; until then it shows no number.
 */
export async function setBadge(count: number, mayAsk = false): Promise<void> {
  if (!Capacitor.isNativePlatform()) {
    if ('setAppBadge' in navigator) await navigator.setAppBadge(count);
    return;
  }
  const { display } = await (mayAsk ? Badge.requestPermissions() : Badge.checkPermissions());
  // `Badge.set` would ask too.
  if (display === 'granted') await Badge.set({ count });
}
