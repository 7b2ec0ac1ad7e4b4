import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { LinkService } from '../../core/device/link-service';
import { escapeHtml } from '../../core/html/escape-html';
import { readMarkup } from '../../core/html/markup';
import { LocalConfigService } from '../../core/settings/local-config-service';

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
    // Some mails have `&nbsp;` between all words, so that lines can't wrap. It stays in "$ 950" and in empty lines.
    return markup.innerHTML.replace(/([^>\s]\s*)&nbsp;(?!(<[^>]*>)*\d)/g, '$1 ');
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Removes pictures that fail to load, or the browser would show a broken image.
    host.addEventListener('error', ({ target }) => (target as Element).remove(), true);
    // Removes pictures of one pixel, which mails use as spacers. As high as they are wide, they would fill the screen.
    const removePixel = (picture: HTMLImageElement) => picture.naturalWidth === 1 && picture.remove();
    host.addEventListener('load', ({ target }) => removePixel(target as HTMLImageElement), true);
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

  /**
   * Makes URLs absolute, which are relative to the server. Removes classes, which could match the app's styles. Angular
   * removes styles, so what they hide is removed here, and what they cross out gets a class.
   */
  private adapt(element: Element): void {
    const style = element.getAttribute('style') ?? '';
    const isPixel = element instanceof HTMLImageElement && /^[01]px$/.test(element.style.width);
    if (isPixel || element.hasAttribute('hidden') || /display:\s*none/i.test(style)) return element.remove();
    for (const name of ['class', 'srcset']) element.removeAttribute(name);
    // In an `svg`, `className` can't be set.
    if (/line-through/i.test(style)) element.setAttribute('class', 'crossed-out');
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
