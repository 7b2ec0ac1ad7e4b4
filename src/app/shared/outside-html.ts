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

/** A website usually has the same pages with and without "www." */
const siteOf = (address: string): string => new URL(address).host.replace(/^www\./, '');

/**
 * Shows plain text or HTML from the server. The HTML is sanitized, readable in both themes, and can't cover the page
 * around it.
 */
@Component({
  selector: 'app-outside-html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Scoped styles would not apply to the inserted HTML.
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
  /** Without links, a tap reaches the element around the text, such as a card. */
  readonly withLinks = input(true);
  /** Handles taps on links to the server. All other links are then disabled. */
  readonly follow = input<(address: string) => void>();

  private readonly text = computed(() => String(this.html()));
  protected readonly markup = computed(() => readMarkup(this.text()));
  protected readonly content = computed(() => {
    const markup = this.markup();
    // The server may have escaped plain text already, so entities are kept.
    if (!markup) return this.text().replace(/<|&(?!#?\w+;)/g, escapeHtml);
    // Removes media, which browsers load even if the user never plays it.
    markup.querySelectorAll('video, audio').forEach((element) => element.remove());
    markup.querySelectorAll('*').forEach((element) => this.adapt(element));
    return markup.innerHTML;
  });

  constructor() {
    // Removes pictures that fail to load, or the browser would show a broken image.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    host.addEventListener('error', ({ target }) => (target as Element).remove(), true);
  }

  /** Without this handler, a tapped link would replace the app. */
  protected onClickLink(event: Event): void {
    const link = (event.target as Element).closest<HTMLAnchorElement>('[href]');
    const follow = this.follow();
    if (!link || !(follow || /^https?:$/.test(link.protocol))) return;
    event.preventDefault();
    if (follow) follow(link.href);
    else this.links.openLink_Web(link.href);
  }

  /** Makes URLs absolute, which are relative to the server. Removes classes, which could match the app's styles. */
  private adapt(element: Element): void {
    for (const name of ['class', 'srcset']) element.removeAttribute(name);
    for (const name of ['src', 'href']) {
      const address = element.getAttribute(name);
      if (address) element.setAttribute(name, this.getUrl(address));
    }
    const link = element.getAttribute('href') ?? '';
    const isAllowed = this.follow()
      ? !!link && siteOf(link) === siteOf(this.localConfig.getServer())
      : /^(https?|mailto|tel|sms):/.test(link);
    if (!this.withLinks() || !isAllowed) element.removeAttribute('href');
  }

  /** The absolute URL; empty for an anchor in the same text and for an invalid URL. */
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
