/*
 * Registers a few icons with ionicons as a side effect of being imported; it exports nothing. The
 * import has to run before the first icons show, or they would be looked up as files.
 */
import { addIcons } from 'ionicons';
import { chevronDownOutline, chevronForward, megaphoneOutline } from 'ionicons/icons';
import activityCustom from '../../assets/icon-custom/activity-custom.svg' with { loader: 'text' };
import chatCustom from '../../assets/icon-custom/chat-custom.svg' with { loader: 'text' };
import excursionCustom from '../../assets/icon-custom/excursion-custom.svg' with { loader: 'text' };
import flightCustom from '../../assets/icon-custom/flight-custom.svg' with { loader: 'text' };
import homeCustom from '../../assets/icon-custom/home-custom.svg' with { loader: 'text' };
import hotelCustom from '../../assets/icon-custom/hotel-custom.svg' with { loader: 'text' };
import packageCustom from '../../assets/icon-custom/package-custom.svg' with { loader: 'text' };
import qrCustom from '../../assets/icon-custom/qr-custom.svg' with { loader: 'text' };
import rentcarCustom from '../../assets/icon-custom/rentcar-custom.svg' with { loader: 'text' };
import renthouseCustom from '../../assets/icon-custom/renthouse-custom.svg' with { loader: 'text' };
import transferCustom from '../../assets/icon-custom/transfer-custom.svg' with { loader: 'text' };

/**
 * The variable names become the icon names, so renaming an import renames its icon. Ionicons also
 * registers the form with hyphens: `homeCustom` can be used as `home-custom`.
 */
const own = {
  activityCustom,
  chatCustom,
  excursionCustom,
  flightCustom,
  homeCustom,
  hotelCustom,
  packageCustom,
  qrCustom,
  rentcarCustom,
  renthouseCustom,
  transferCustom,
};

/** The icons of the first screen come with the app. All others are files that are read when they show. */
addIcons({ chevronDownOutline, chevronForward, megaphoneOutline });
// The imports are plain SVG text because of the `text` loader. The prefix turns them into data
// URLs, the form in which ionicons ships its own icons.
for (const [name, svg] of Object.entries(own)) addIcons({ [name]: `data:image/svg+xml;utf8,${svg}` });
