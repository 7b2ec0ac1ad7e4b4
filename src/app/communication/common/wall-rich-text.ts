import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { ClickToolService } from '../../catalogue/services/click-tool-service';
import { parseMarkup } from '../../core/lists/markup';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { OutsideHtml } from '../../shared/outside-html';

/** A text of the wall with its videos below. Links to our server open pages of the app; other links do nothing. */
@Component({
  selector: 'app-wall-rich-text',
  imports: [OutsideHtml],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-outside-html [html]="html()" [follow]="follow" />
    @for (video of videos(); track video) {
      <!-- The sandbox lets the video play, but not navigate the app or open windows. -->
      <iframe
        title="Video"
        loading="lazy"
        sandbox="allow-scripts allow-same-origin allow-presentation"
        allow="fullscreen; encrypted-media; picture-in-picture"
        [src]="video"
      ></iframe>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }

    iframe {
      display: block;
      width: 100%;
      margin-top: 12px;
      aspect-ratio: 16 / 9;
      border: 0;
      border-radius: 12px;
      background: var(--app-line);
    }
  `,
})
export class WallRichText {
  private readonly clicks = inject(ClickToolService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly sanitizer = inject(DomSanitizer);

  readonly html = input.required<string>();

  protected readonly videos = computed(() =>
    [...parseMarkup(this.html()).querySelectorAll('iframe')]
      .map((frame) => frame.getAttribute('src')?.replace(/^\/\//, 'https://') ?? '')
      .filter((address) => this.isExternal(address))
      .map((address) => this.sanitizer.bypassSecurityTrustResourceUrl(address)),
  );

  protected readonly follow = (address: string): void => {
    // Without the host, which may contain a "-": `resolveId` looks for the id after the last one.
    const link = address.slice(new URL(address).origin.length);
    this.clicks.resolveModel(link, this.clicks.resolveId(link));
  };

  /** Excludes pages from the app's own origin, which could access the app from their frame. */
  private isExternal(address: string): boolean {
    if (!/^https:\/\//i.test(address)) return false;
    const own = [location.origin, new URL(this.localConfig.getServer()).origin];
    // iOS 16 has no URL.canParse.
    try {
      return !own.includes(new URL(address).origin);
    } catch {
      return false;
    }
  }
}
