import { afterRenderEffect, computed, Signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** Scrolls to the top when `subject` changes, for example to the next record. Call it in a constructor. */
export function scrollToTopOnChange(content: Signal<IonContent>, subject: () => unknown): void {
  const shown = computed(subject);
  afterRenderEffect(() => {
    if (shown()) void content().scrollToTop();
  });
}
