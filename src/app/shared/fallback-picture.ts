import { Directive, ElementRef, inject, input } from '@angular/core';

export type Placeholder =
  'item_image_error.png' | 'slide_image_error.png' | 'imagenerrorpelarin.png' | 'user-avatar.png';

/** Puts one of the app's own pictures in place of one that fails to load, or of an empty address. */
@Directive({ selector: 'img[fallbackPicture]', host: { '(error)': 'replace()' } })
export class FallbackPicture {
  private readonly img = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  readonly fallbackPicture = input.required<Placeholder>();
  /** The last address that has failed: earlier ones may be another record's. */
  private failed = '';

  protected replace(): void {
    const { href } = new URL(`assets/imgs/${this.fallbackPicture()}`, document.baseURI);
    const { src } = this.img;
    // When our own fails too, asking for it again would never end.
    if (src === href) return;
    this.img.src = href;
    this.failed = src;
    if (src) this.retryLater(src);
  }

  /** It may only have been the connection: whoever comes back to the page sees whether it is there by now. */
  private retryLater(src: string): void {
    const { src: placeholder } = this.img;
    const retry = () => {
      const picture = new Image();
      picture.onload = () => {
        if (this.failed === src && this.img.src === placeholder) this.img.src = src;
      };
      picture.onerror = () => this.retryLater(src);
      picture.src = src;
    };
    this.img.closest('.ion-page')?.addEventListener('ionViewWillEnter', retry, { once: true });
  }
}
