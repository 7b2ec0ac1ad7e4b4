import { Directive, ElementRef, inject, input } from '@angular/core';

export type Placeholder =
  'item_image_error.png' | 'slide_image_error.png' | 'imagenerrorpelarin.png' | 'user-avatar.png';

/** Shows a placeholder for a picture that fails to load or has no URL. */
@Directive({ selector: 'img[fallbackPicture]', host: { '(error)': 'replace()' } })
export class FallbackPicture {
  private readonly img = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  readonly fallbackPicture = input.required<Placeholder>();
  /** The last URL that has failed. A retry of an earlier one is ignored, as it may belong to another record. */
  private failed = '';

  protected replace(): void {
    const { href } = new URL(`assets/imgs/${this.fallbackPicture()}`, document.baseURI);
    const { src } = this.img;
    // If the placeholder fails too, setting it again would cause an endless loop.
    if (src === href) return;
    this.img.src = href;
    this.failed = src;
    if (src) this.retryLater(src);
  }

  /** Tries again when the user returns to the page, as the connection may have failed. */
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
