import { Capacitor, SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';

/** Sets the background colour, with light text. A browser has no status bar. */
export async function colourStatusBar(color: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  // The bar is transparent, so the page draws its background.
  document.body.style.setProperty('--app-status-bar', color);
  await SystemBars.setStyle({ style: SystemBarsStyle.Dark, bar: SystemBarType.StatusBar });
}
