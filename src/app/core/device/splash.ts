import { Capacitor } from '@capacitor/core';
import { SplashScreen } from '@capacitor/splash-screen';

/** Hides the picture that the phone shows while the app starts. */
export async function hideSplash(): Promise<void> {
  if (Capacitor.isNativePlatform()) await SplashScreen.hide();
}
