import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { ClickToolService } from '../../catalogue/services/click-tool-service';
import { isIphone } from '../../core/device/app';
import { LinkService } from '../../core/device/link-service';
import { parseMarkup } from '../../core/html/markup';
import { OutsideHtml } from '../../shared/texts/outside-html';
import { findVideo } from './embedded-video';

/** A text of the wall with its videos below. Links to our server open pages of the app; other links do nothing. */
@Component({
  selector: 'app-wall-rich-text',
  imports: [IonButton, IonIcon, OutsideHtml, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-outside-html [html]="html()" [follow]="follow" />
    @for (video of videos(); track video) {
      @if (isIphone) {
        <ion-button fill="outline" size="small" (click)="links.openLink_Web(video.page)">
          <ion-icon slot="start" name="play-circle-outline" aria-hidden="true" />
          {{ 'WALL_WATCH_VIDEO' | translate }}
        </ion-button>
      } @else {
        <!-- The sandbox lets the video play, but not navigate the app or open windows. -->
        <iframe
          title="Video"
          loading="lazy"
          sandbox="allow-scripts allow-same-origin allow-presentation"
          allow="fullscreen; encrypted-media; picture-in-picture"
          [src]="video.frame"
        ></iframe>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }

    iframe,
    ion-button {
      margin-top: 12px;
    }

    iframe {
      display: block;
      width: 100%;
      aspect-ratio: 16 / 9;
      border: 0;
      border-radius: 12px;
      background: var(--app-line);
    }
  `,
})
export class WallRichText {
  private readonly clicks = inject(ClickToolService);
  protected readonly links = inject(LinkService);
  private readonly sanitizer = inject(DomSanitizer);

  readonly html = input.required<string>();

  /** An iPhone lets every frame use the app's plugins, and some players refuse to play inside apps there. */
  protected readonly isIphone = isIphone();
  protected readonly videos = computed(() =>
    [...parseMarkup(this.html()).querySelectorAll('iframe')].flatMap((frame) => {
      const video = findVideo(frame.getAttribute('src') ?? '');
      return video ? { ...video, frame: this.sanitizer.bypassSecurityTrustResourceUrl(video.player) } : [];
    }),
  );

  protected readonly follow = (address: string): void => {
    // Without the host, which may contain a "-": `resolveId` looks for the id after the last one.
    const link = address.slice(new URL(address).origin.length);
    this.clicks.resolveModel(link, this.clicks.resolveId(link));
  };
}
