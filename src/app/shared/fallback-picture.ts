import { Directive, ElementRef, inject, input } from '@angular/core';

export type Placeholder =
  'item_image_error.png' | 'slide_image_error.png' | 'imagenerrorpelarin.png' | 'user-avatar.png';

/** Puts one of the app's own pictures in place of one that fails to load, or of an empty address. */
@Directive({ selector: 'img[fallbackPicture]', host: { '(error)': 'replace()' } })
export class FallbackPicture {
  private readonly img = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  readonly fallbackPicture = input.required<Placeholder>();

  protected replace(): void {
    const { href } = new URL(`assets/imgs/${this.fallbackPicture()}`, document.baseURI);
    // When our own fails too, asking for it again would never end.
    if (this.img.src !== href) this.img.src = href;
  }
}
