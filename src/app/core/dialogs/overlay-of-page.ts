import { DestroyRef, ElementRef, inject } from '@angular/core';
import { LoadingService } from './loading-service';

/**
 * The loading overlay of a page while it loads its data. Leaves those of other pages: the user may have opened a form
 * meanwhile, which would stay white without its own.
 */
export function overlayOfPage() {
  const loading = inject(LoadingService);
  const page = inject(DestroyRef);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** A page below another one may load too, such as at the end of a change. Its overlay would cover the upper page. */
  const isVisible = () => !page.destroyed && !host.classList.contains('ion-page-hidden');
  const hide = () => void loading.hideForPage(overlay);
  // The load of a closed page no longer hides it.
  page.onDestroy(hide);
  const overlay = {
    /** Back then closes the page, not only the overlay, unless the page `isInUse` already: a list would lose its filter. */
    show: (isInUse = false) => void (isVisible() && loading.showForPage(overlay, isInUse)),
    hide,
  };
  return overlay;
}
