import { Capacitor } from '@capacitor/core';
import { Badge } from '@capawesome/capacitor-badge';

/** Shows a number on the app's icon where the system supports it and the user allows it; 0 removes it. */
export async function setBadge(count: number): Promise<void> {
  if (!Capacitor.isNativePlatform()) {
    if ('setAppBadge' in navigator) await navigator.setAppBadge(count);
  } else if ((await Badge.requestPermissions()).display === 'granted') {
    await Badge.set({ count });
  }
}
