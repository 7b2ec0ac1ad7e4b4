import { afterRenderEffect, computed, Signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** Whatever a page comes to show next begins at its top, however far the last was read: for its constructor. */
export function beginAtTop(content: Signal<IonContent>, subject: () => unknown): void {
  const shown = computed(subject);
  afterRenderEffect(() => {
    if (shown()) void content().scrollToTop();
  });
}
