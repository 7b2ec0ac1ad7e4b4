/*
 * Opens a popover menu with four channels for sharing a record's link. A tap hands the subject and
 * link from `page` to `share`, whose result decides what follows: on success the menu closes,
 * otherwise it stays open. Facebook, Twitter and mail then show an error, while WhatsApp shows
 * none.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { share, ShareChannel } from '../../core/device/sharing';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LocalConfigService } from '../../core/settings/local-config-service';

/** The fields that the menu uses. Some records have no page on the website, or only one of the names. */
export interface SharedRecord {
  /**
   * Preferred as the subject. If it is false, empty or absent, `name` is used, and then an empty
   * text.
   */
  display_name?: string | false;
  name?: string | false;
  /**
   * A path below the server's share route, with or without a slash in front.
   */
  website_url?: string | false;
}

/** Opens the menu at the button that was tapped. */
export async function openShareMenu(dialogs: DialogService, event: Event, data: SharedRecord): Promise<void> {
  await dialogs.ask(ShareSocialMenuComponent, { data }, { label: 'COMUN_LABEL_SHARE' }, event);
}

/** Shares a record's page on the website. */
@Component({
  selector: 'app-share-social-menu',
  imports: [IonIcon, IonItem, IonLabel, IonList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-list lines="none">
      <ion-item button [detail]="false" (click)="onClick_ShareFacebook()">
        <ion-icon slot="start" name="logo-facebook" color="primary" aria-hidden="true" />
        <ion-label>Facebook</ion-label>
      </ion-item>
      <ion-item button [detail]="false" (click)="onClick_ShareTwitter()">
        <ion-icon slot="start" name="logo-twitter" color="primary" aria-hidden="true" />
        <ion-label>Twitter</ion-label>
      </ion-item>
      <ion-item button [detail]="false" (click)="onClick_ShareWhatsApp()">
        <ion-icon slot="start" name="logo-whatsapp" color="primary" aria-hidden="true" />
        <ion-label>WhatsApp</ion-label>
      </ion-item>
      <ion-item button [detail]="false" (click)="onClick_ShareMail()">
        <ion-icon slot="start" name="mail-outline" color="primary" aria-hidden="true" />
        <ion-label>{{ 'WALL_VIEW_SHARE_EMAIL' | translate }}</ion-label>
      </ion-item>
    </ion-list>
  `,
})
export class ShareSocialMenuComponent {
  private readonly localConfig = inject(LocalConfigService);
  private readonly loading = inject(LoadingService);
  private readonly popovers = inject(PopoverController);
  private readonly translate = inject(TranslateService);

  readonly data = input.required<SharedRecord>();

  /**
   * Computed from the record, so all channels share the same subject and link.
   */
  private readonly page = computed(() => {
    const { display_name, name, website_url } = this.data();
    // Drops one slash at the end of the server, as the link adds its own. The path loses one in
    // front for the same reason: "/event/7" gives the server followed by "/website/share/event/7".
    // A record without a path links to the server itself.
    const server = this.localConfig.getServer().replace(/\/$/, '');
    return {
      subject: display_name || name || '',
      link: website_url ? `${server}/website/share/${website_url.replace(/^\//, '')}` : server,
    };
  });

  protected async onClick_ShareFacebook(): Promise<void> {
    await this.shareOrExplain('facebook');
  }

  protected async onClick_ShareTwitter(): Promise<void> {
    await this.shareOrExplain('twitter');
  }

  /**
   * Bypasses `shareOrExplain`, so if `share` gives false, the menu just stays open without a
   * message.
   */
  protected async onClick_ShareWhatsApp(): Promise<void> {
    if (await share('whatsapp', this.page())) await this.closeDialog();
  }

  protected async onClick_ShareMail(): Promise<void> {
    // Shown before sharing begins, so the user sees that something is happening while `share` is
    // pending.
    await this.loading.show('WALL_VIEW_SHARE_WALL_MSG');
    // `finally` hides the indicator even if sharing throws, and still passes the error on. It runs
    // only after the menu has closed or `showError` has finished.
    await this.shareOrExplain('mail').finally(() => this.loading.hide());
  }

  /**
   * Closes the menu if `share` succeeds and shows a translated error if it gives false. If `share`
   * throws, neither happens and the caller gets the error.
   */
  private async shareOrExplain(channel: ShareChannel): Promise<void> {
    if (await share(channel, this.page())) await this.closeDialog();
    else await this.loading.showError(this.translate.instant('WALL_VIEW_SHARE_WALL_ERROR'));
  }

  private async closeDialog(): Promise<void> {
    // Dismisses without a value, as `openShareMenu` uses no result.
    await this.popovers.dismiss();
  }
}
