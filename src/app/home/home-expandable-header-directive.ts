import { DestroyRef, Directive, ElementRef, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { fromEvent } from 'rxjs';
import { environment } from '../../environments/environment';

/**
 * Gives the transparent title bar a background while the picture below it scrolls away. Shows the last element of the
 * bar once most of the picture is gone.
 */
@Directive({ selector: '[HomeExpandableHeader]' })
export class HomeExpandableHeaderDirective implements OnInit {
  private readonly destroyRef = inject(DestroyRef);

  readonly myScrollVanish = input.required<IonContent>();
  readonly myToolbar = input.required<ElementRef<HTMLElement>>();

  async ngOnInit(): Promise<void> {
    const content = await this.myScrollVanish().getScrollElement();
    fromEvent(content, 'scroll')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => {
        const { scrollTop } = content;
        requestAnimationFrame(() => this.colour(scrollTop));
      });
  }

  private colour(scrollTop: number): void {
    const cap = Math.min(innerHeight / 2, 255);
    const bar = this.myToolbar().nativeElement;
    // While the page bounces at its top, `scrollTop` is negative.
    const shown = Math.round(Math.max(0, Math.min(scrollTop, cap)));
    const alpha = shown.toString(16).padStart(2, '0');
    bar.style.setProperty('--background', shown ? environment.lightThemeColor + alpha : 'transparent');
    showLast(bar, shown > cap / 1.6);
  }
}

function showLast({ lastElementChild }: HTMLElement, isShown: boolean): void {
  const last = lastElementChild as HTMLElement;
  last.style.opacity = isShown ? '' : '0';
  last.inert = !isShown;
}
