import { Capacitor, SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';

/** Light text on the given colour; a browser has no status bar. */
export async function colourStatusBar(color: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  // The page shows through the bar.
  document.body.style.setProperty('--app-status-bar', color);
  await SystemBars.setStyle({ style: SystemBarsStyle.Dark, bar: SystemBarType.StatusBar });
}
