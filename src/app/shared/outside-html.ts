import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { LinkService } from '../core/device/link-service';
import { escapeHtml } from '../core/lists/escape-html';
import { readMarkup } from '../core/lists/markup';
import { LocalConfigService } from '../core/settings/local-config-service';

/**
 * A text that somebody wrote elsewhere, with its markup if it has any: cleaned, readable in both themes, and kept from
 * leaving its place.
 */
@Component({
  selector: 'app-outside-html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles are meant for the markup inside.
  encapsulation: ViewEncapsulation.None,
  host: {
    '[innerHTML]': 'content()',
    '[style.white-space]': "markup() ? 'normal' : 'pre-wrap'",
    '(click)': 'onClickLink($event)',
  },
  template: '',
  styleUrl: './outside-html.css',
})
export class OutsideHtml {
  private readonly links = inject(LinkService);
  private readonly localConfig = inject(LocalConfigService);

  readonly html = input.required<unknown>();
  /** Without them, taps are left to what the text stands in. */
  readonly withLinks = input(true);
  /** What a tap on a link of our server does with its address; then others are none. */
  readonly follow = input<(address: string) => void>();

  private readonly text = computed(() => String(this.html()));
  protected readonly markup = computed(() => readMarkup(this.text()));
  protected readonly content = computed(() => {
    const markup = this.markup();
    // The server may have escaped a text without markup as well.
    if (!markup) return this.text().replace(/<|&(?!#?\w+;)/g, escapeHtml);
    // Browsers load these before the user taps them.
    markup.querySelectorAll('video, audio').forEach((element) => element.remove());
    markup.querySelectorAll('*').forEach((element) => this.settle(element));
    return markup.innerHTML;
  });

  constructor() {
    // A picture that can't be loaded would leave its sign and a hole.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    host.addEventListener('error', ({ target }) => (target as Element).remove(), true);
  }

  /** Followed in place, a link would lead out of the app. */
  protected onClickLink(event: Event): void {
    const link = (event.target as Element).closest<HTMLAnchorElement>('[href]');
    const follow = this.follow();
    if (!link || !(follow || /^https?:$/.test(link.protocol))) return;
    event.preventDefault();
    if (follow) follow(link.href);
    else this.links.openLink_Web(link.href);
  }

  /** Its addresses were meant for a page of the server, its classes for the styles of another page than ours. */
  private settle(element: Element): void {
    for (const name of ['class', 'srcset']) element.removeAttribute(name);
    for (const name of ['src', 'href']) {
      const address = element.getAttribute(name);
      if (address) element.setAttribute(name, this.getUrl(address));
    }
    const link = element.getAttribute('href') ?? '';
    const { host } = new URL(this.localConfig.getServer());
    const isOpen = this.follow() ? !!link && new URL(link).host === host : /^(https?|mailto|tel|sms):/.test(link);
    if (!this.withLinks() || !isOpen) element.removeAttribute('href');
  }

  /** Empty for a place in the same text, and for what is no address. */
  private getUrl(address: string): string {
    try {
      return address.startsWith('#')
        ? ''
        : new URL(address.replace(/^\/\//, 'https://'), this.localConfig.getServer()).href;
    } catch {
      return '';
    }
  }
}
