import { Capacitor } from '@capacitor/core';
import { StatusBar, Style } from '@capacitor/status-bar';

/** Light text on the given colour; a browser has no status bar. */
export async function colourStatusBar(color: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  // iPhones and newer Androids show the page through it.
  document.body.style.setProperty('--app-status-bar', color);
  await StatusBar.setStyle({ style: Style.Dark });
  await StatusBar.setBackgroundColor({ color });
}
