import { Directive, ElementRef, inject } from '@angular/core';

/** Closes a row that a swipe has opened when the user taps on it. */
@Directive({ selector: 'ion-item-sliding[closeOnTap]', host: { '(pointerdown)': 'onPress($event)' } })
export class CloseOnTap {
  private readonly row = inject<ElementRef<HTMLIonItemSlidingElement>>(ElementRef).nativeElement;

  protected onPress({ target }: Event): void {
    // Ionic lets taps on the content of an open row pass through to what lies below.
    if (!(target as Element).closest('ion-item, ion-item-option')) void this.row.close();
  }
}
