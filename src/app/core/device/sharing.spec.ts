/*
 * Shares one page through each channel, as a phone and as a browser, and compares the address
 * opened. On the simulated phone, `AppLauncher` runs in its browser version, which also calls
 * `window.open`, so the same spy serves both.
 */
import { Capacitor } from '@capacitor/core';
import { share } from './sharing';

const link = 'https://vostrel.example/website/share/a?b=1&c=2';
const encodedLink = 'https%3A%2F%2Fvostrel.example%2Fwebsite%2Fshare%2Fa%3Fb%3D1%26c%3D2';
const subject = 'Sol & Ñandú #1';
const encodedSubject = 'Sol%20%26%20%C3%91and%C3%BA%20%231';
const text = `${encodedSubject}%20${encodedLink}`;
/**
 * The phone's row encodes this whole address again, because it becomes a parameter itself: "%3A"
 * turns into "%253A".
 */
const facebook = `https://www.facebook.com/sharer/sharer.php?u=${encodedLink}`;

// Mail has no web page, so both devices get the same "mailto:" link.
it.each([
  ['facebook', 'phone', `fb://facewebmodal/f?href=${encodeURIComponent(facebook)}`],
  ['facebook', 'browser', facebook],
  ['twitter', 'phone', `twitter://post?message=${text}`],
  ['twitter', 'browser', `https://twitter.com/intent/tweet?text=${text}`],
  ['whatsapp', 'phone', `whatsapp://send?text=${text}`],
  ['whatsapp', 'browser', `https://api.whatsapp.com/send?text=${text}`],
  ['mail', 'phone', `mailto:?subject=${encodedSubject}&body=${encodedLink}`],
  ['mail', 'browser', `mailto:?subject=${encodedSubject}&body=${encodedLink}`],
] as const)('shares by %s on a %s, and encodes special characters', async (channel, device, url) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(device === 'phone');
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await share(channel, { subject, link });
  expect(open.mock.calls.map(([opened]) => opened)).toEqual([url]);
  vi.restoreAllMocks();
});
