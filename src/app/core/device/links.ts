import { AppLauncher } from '@capacitor/app-launcher';
import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';

/** Shows a web page without leaving the app; in a browser, in a tab of its own that cannot reach back into ours. */
export async function openWebPage(url: string): Promise<void> {
  if (Capacitor.isNativePlatform()) return Browser.open({ url });
  window.open(url, '_blank', 'noopener');
}

/** Hands "mailto:", "tel:" and the like to the app that the system keeps for them. */
export async function openWithSystem(url: string): Promise<void> {
  if (Capacitor.isNativePlatform()) await AppLauncher.openUrl({ url });
  // A new tab would stay behind, empty.
  else window.open(url, '_self');
}
