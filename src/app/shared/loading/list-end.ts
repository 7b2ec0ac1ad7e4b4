import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Placed below a list with further entries, or above it with the class "above". Emits `reached` when it is nearly visible,
 * even without a scroll.
 */
@Component({
  selector: 'app-list-end',
  imports: [IonSpinner, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-spinner name="bubbles" aria-hidden="true" />
    {{ 'COMUN_LOADING' | translate }}
    <div></div>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex-direction: column;
      align-items: center;
      padding: 16px;
      color: var(--app-muted);
      font-size: 0.875rem;
    }

    /* Reaches up over the last cards, so that the next ones load before the end is visible. */
    div {
      position: absolute;
      bottom: 0;
      width: 1px;
      height: 300px;
      pointer-events: none;
    }

    /* What stands above is seldom wanted, so it only loads at the very top. */
    :host(.above) div {
      top: 0;
      height: 100px;
    }
  `,
})
export class ListEnd {
  /** Whether the next entries are already loading. */
  readonly busy = input(false, { transform: booleanAttribute });
  readonly reached = output<void>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      if (this.busy()) return;
      // A new observer reports at once whether the end is visible.
      const observer = new IntersectionObserver((changes) => {
        if (changes.at(-1)!.isIntersecting) this.reached.emit();
      });
      observer.observe(host.lastElementChild!);
      onCleanup(() => observer.disconnect());
    });
  }
}
