import { AppLauncher } from '@capacitor/app-launcher';
import { Capacitor } from '@capacitor/core';
import { environment } from '../../../environments/environment';
import { openWebPage, openWithSystem } from './links';

/** A page of the website with the text that goes with it. */
export interface SharedPage {
  subject: string;
  link: string;
}

export type ShareChannel = 'facebook' | 'twitter' | 'whatsapp' | 'mail';

/** Opens the channel's app; resolves with false when it isn't installed. A browser opens the channel's web page. */
export async function share(channel: ShareChannel, page: SharedPage): Promise<boolean> {
  const { app, web } = addressesOf(page)[channel];
  if (Capacitor.isNativePlatform()) return (await AppLauncher.openUrl({ url: app })).completed;
  await (web ? openWebPage(web) : openWithSystem(app));
  return true;
}

function addressesOf({ subject, link }: SharedPage): Record<ShareChannel, { app: string; web?: string }> {
  const text = encodeURIComponent(`${subject} ${link}`.trim());
  const facebook = `https://www.facebook.com/sharer/sharer.php?u=${encodeURIComponent(link)}`;
  return {
    facebook: { app: `fb://facewebmodal/f?href=${encodeURIComponent(facebook)}`, web: facebook },
    twitter: { app: `twitter://post?message=${text}`, web: `https://twitter.com/intent/tweet?text=${text}` },
    whatsapp: { app: `whatsapp://send?text=${text}`, web: `${environment.whatsappLink}/send?text=${text}` },
    mail: { app: `mailto:?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(link)}` },
  };
}
