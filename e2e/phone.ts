import { Page } from '@playwright/test';

declare const phone: { asked: string[]; openLink(url: string): void };

interface Phone {
  /** "ios" for an iPhone. */
  platform?: string;
  /** The link that started the app. */
  launchUrl?: string;
  /** The URL schemes of the other installed apps. */
  apps?: string[];
  /** The text of the QR code in front of the camera. */
  code?: string;
  /** The error codes with which the camera and the scanner answer, in this order. */
  cameraErrors?: string[];
}

/** A GIF of 3 × 1 pixels. The phone returns it as the thumbnail of a photo that can't be read. */
export const threePixels = Buffer.from('R0lGODlhAwABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==', 'base64');

/** Imitates the native side of Capacitor, so that the app behaves as on a phone. */
export async function playPhone(
  page: Page,
  { platform = 'phone', launchUrl = '', apps = [], code, cameraErrors = [] }: Phone = {},
) {
  await page.addInitScript(
    ({ platform, launchUrl, apps, code, cameraErrors, thumbnail }) => {
      const asked: string[] = [];
      const opened = [launchUrl].filter(Boolean);
      let openLink: (url: string) => unknown = (url) => opened.push(url);
      const methods = (rtype: string, ...names: string[]) => names.map((name) => ({ name, rtype }));
      Object.assign(globalThis, {
        phone: { asked, openLink: (url: string) => openLink(url) },
        CapacitorCustomPlatform: { name: platform },
        Capacitor: {
          PluginHeaders: [
            {
              name: 'App',
              methods: [...methods('promise', 'exitApp', 'getLaunchUrl'), ...methods('callback', 'addListener')],
            },
            { name: 'AppLauncher', methods: methods('promise', 'openUrl') },
            { name: 'Browser', methods: methods('promise', 'open') },
            { name: 'Camera', methods: methods('promise', 'takePhoto') },
            { name: 'CapacitorBarcodeScanner', methods: methods('promise', 'scanBarcode') },
          ],
          nativePromise: async (_plugin: string, method: string, options?: { url?: string }) => {
            if (method !== 'getLaunchUrl') asked.push([method, options?.url].join(' ').trim());
            if (['takePhoto', 'scanBarcode'].includes(method) && cameraErrors.length)
              throw { code: cameraErrors.shift() };
            const completed = apps.includes(String(options?.url?.split(':')[0]));
            return { url: launchUrl, completed, ScanResult: code, webPath: '/photo.heic', thumbnail };
          },
          // Links that arrived before the app listened are delivered now, including the one that started it.
          nativeCallback: async (
            _plugin: string,
            _method: string,
            _options: unknown,
            listen: (link: object) => void,
          ) => {
            openLink = (url) => listen({ url });
            opened.forEach(openLink);
          },
        },
      });
    },
    { platform, launchUrl, apps, code, cameraErrors, thumbnail: threePixels.toString('base64') },
  );

  return {
    /** The native calls that the app has made. */
    asked: () => page.evaluate(() => phone.asked),
    openLink: (url: string) => page.evaluate((url) => phone.openLink(url), url),
    pressBack: () => pressBack(page),
  };
}

/** Presses Android's Back button until Ionic reacts, which starts to listen a moment after the first page is drawn. */
export const pressBack = (page: Page) =>
  page.waitForFunction(() => {
    let isHeard = false;
    document.addEventListener('ionBackButton', () => (isHeard = true), { once: true });
    document.dispatchEvent(new Event('backbutton'));
    return isHeard;
  });
