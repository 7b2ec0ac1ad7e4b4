import { ChangeDetectionStrategy, Component, inject, input, ViewEncapsulation } from '@angular/core';
import { LinkService } from '../core/device/link-service';
import { LocalConfigService } from '../core/settings/local-config-service';

/** A text that somebody wrote elsewhere, with its markup: cleaned, and readable in both themes. */
@Component({
  selector: 'app-outside-html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles are meant for the markup inside.
  encapsulation: ViewEncapsulation.None,
  host: { '[innerHTML]': 'html()', '(click)': 'onClickLink($event)' },
  template: '',
  styleUrl: './outside-html.css',
})
export class OutsideHtml {
  private readonly links = inject(LinkService);
  private readonly localConfig = inject(LocalConfigService);

  readonly html = input.required<unknown>();

  /** Followed in place, a link would lead out of the app. */
  protected onClickLink(event: Event): void {
    const link = (event.target as Element).closest('a')?.getAttribute('href');
    const url = link && new URL(link, this.localConfig.getServer());
    if (!url || !/^https?:$/.test(url.protocol)) return;
    event.preventDefault();
    this.links.openLink_Web(url.href);
  }
}
