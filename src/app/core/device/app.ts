import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';

/** Resolves with the link that started the app, and calls `open` for each link that opens it later. */
export async function followLinks(open: (link: string) => void): Promise<string | undefined> {
  if (!isPhone()) return undefined;
  const startLink = (await App.getLaunchUrl())?.url;
  let repeated = startLink;
  await App.addListener('appUrlOpen', ({ url }) => {
    // The phone reports the link that started the app a second time here.
    if (url === repeated) repeated = undefined;
    else open(url);
  });
  return startLink;
}

export const isPhone = (): boolean => Capacitor.isNativePlatform();

/** Also true on an iPad. */
export const isIphone = (): boolean => Capacitor.getPlatform() === 'ios';

/** Closes the app. A browser goes back to the page from which the app was opened, if there is one. */
export async function exitApp(): Promise<void> {
  if (isPhone()) await App.exitApp();
  // The app has two entries in the browser's history.
  else history.go(-2);
}
