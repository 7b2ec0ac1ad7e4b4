/*
 * Registers icons with ionicons as a side effect of being imported, so the registration runs once,
 * when the module is first loaded, and before an `ion-icon` can find these names in memory. Three
 * stock icons go in directly. The custom SVG files are imported as text, collected in an exported
 * record, and then registered from that record in a loop, so a new entry there needs no further
 * call.
 */
import { addIcons } from 'ionicons';
import { chevronDownOutline, chevronForward, megaphoneOutline } from 'ionicons/icons';
import activity from '../../../assets/icon-custom/activity-custom.svg' with { loader: 'text' };
import chat from '../../../assets/icon-custom/chat-custom.svg' with { loader: 'text' };
import excursion from '../../../assets/icon-custom/excursion-custom.svg' with { loader: 'text' };
import flight from '../../../assets/icon-custom/flight-custom.svg' with { loader: 'text' };
import home from '../../../assets/icon-custom/home-custom.svg' with { loader: 'text' };
import hotel from '../../../assets/icon-custom/hotel-custom.svg' with { loader: 'text' };
import packages from '../../../assets/icon-custom/package-custom.svg' with { loader: 'text' };
import qr from '../../../assets/icon-custom/qr-custom.svg' with { loader: 'text' };
import rentcar from '../../../assets/icon-custom/rentcar-custom.svg' with { loader: 'text' };
import renthouse from '../../../assets/icon-custom/renthouse-custom.svg' with { loader: 'text' };
import transfer from '../../../assets/icon-custom/transfer-custom.svg' with { loader: 'text' };

/** The SVG sources of the app's own icons, by icon name. */
export const firstIcons: Record<string, string> = {
  'activity-custom': activity,
  'chat-custom': chat,
  'excursion-custom': excursion,
  'flight-custom': flight,
  'home-custom': home,
  'hotel-custom': hotel,
  'package-custom': packages,
  'qr-custom': qr,
  'rentcar-custom': rentcar,
  'renthouse-custom': renthouse,
  'transfer-custom': transfer,
};

/** The icons of the first screen are part of the bundle. All others are files that load when they are shown. */
addIcons({ chevronDownOutline, chevronForward, megaphoneOutline });
// The computed key keeps the hyphenated name: for `qr-custom`, `addIcons` receives that name with
// a data URL made of the fixed prefix and the SVG text, unchanged.
for (const [name, svg] of Object.entries(firstIcons)) addIcons({ [name]: `data:image/svg+xml;utf8,${svg}` });
