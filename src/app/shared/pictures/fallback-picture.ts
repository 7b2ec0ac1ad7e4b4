import { computed, Directive, ElementRef, inject, input } from '@angular/core';
import { SessionPictures } from '../../core/session/session-pictures';

export type Placeholder =
  'item_image_error.png' | 'slide_image_error.png' | 'imagenerrorpelarin.png' | 'user-avatar.png';

/** Shown while a picture is downloaded. Without any `src`, the element would have a frame. */
const transparent = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

/** Shows a picture of the server or of the app, and a placeholder for one that fails to load or has no URL. */
@Directive({ selector: 'img[fallbackPicture]', host: { '[src]': 'shown()', '(error)': 'replace()' } })
export class FallbackPicture {
  private readonly img = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  private readonly pictures = inject(SessionPictures);

  readonly fallbackPicture = input.required<Placeholder>();
  readonly src = input.required<string>();

  private readonly url = computed(() => this.pictures.getURL(this.src(), () => isOnScreen(this.img)));
  protected readonly shown = computed(() => this.url()() ?? transparent);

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

function isOnScreen(element: Element): boolean {
  const { top, right, bottom, left } = element.getBoundingClientRect();
  return bottom > 0 && right > 0 && top < innerHeight && left < innerWidth;
}
