import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';

/** Answers the link that started the app, and hands on each one that opens it while it runs. */
export async function followLinks(open: (link: string) => void): Promise<string | undefined> {
  if (!Capacitor.isNativePlatform()) return undefined;
  const startLink = (await App.getLaunchUrl())?.url;
  let repeated = startLink;
  await App.addListener('appUrlOpen', ({ url }) => {
    // The phone reports the link that started the app here once more.
    if (url === repeated) repeated = undefined;
    else open(url);
  });
  return startLink;
}

/** Only a phone can: a browser rejects it. */
export async function exitApp(): Promise<void> {
  await App.exitApp();
}
