import { AppLauncher } from '@capacitor/app-launcher';
import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';

/** Shows a web page inside the app; in a browser in a new tab that has no access to this one. */
export async function openWebPage(url: string): Promise<void> {
  if (Capacitor.isNativePlatform()) return Browser.open({ url });
  window.open(url, '_blank', 'noopener');
}

/** Opens "mailto:", "tel:" and similar links with the system's default app. */
export async function openWithSystem(url: string): Promise<void> {
  if (Capacitor.isNativePlatform()) await AppLauncher.openUrl({ url });
  // A new tab would stay open and empty.
  else window.open(url, '_self');
}
