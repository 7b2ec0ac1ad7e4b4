/*
 * Offers the ways to contact a phone number in an action sheet. The services are injected when
 * `phoneSheet` runs, so the function it returns can be called later, such as on a tap, outside an
 * injection context.
 */
import { inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { TranslateService } from '@ngx-translate/core';
import { LinkService } from '../device/link-service';
import { openDialog } from './open-dialog';

/** Returns a function that asks whether to call a number or write to it. Needs an injection context. */
export function phoneSheet(): (number: string, header: string) => Promise<void> {
  const sheets = inject(ActionSheetController);
  const links = inject(LinkService);
  const translate = inject(TranslateService);
  return async (number, header) => {
    // Resolves when the sheet is open, not when the user has chosen.
    await openDialog(() =>
      sheets.create({
        header,
        buttons: [
          {
            text: translate.instant('COMUN_CALL'),
            icon: 'call-outline',
            handler: () => links.openLink_Phone(number),
          },
          { text: 'Whatsapp', icon: 'logo-whatsapp', handler: () => links.openLink_Whatsapp(number) },
        ],
      }),
    );
  };
}
