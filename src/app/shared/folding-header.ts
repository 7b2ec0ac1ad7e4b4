import { DestroyRef, Directive, ElementRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { fromEvent } from 'rxjs';

/**
 * Folds a block above a page's content away when the content is scrolled down, until it is back at its very top. Where
 * the screen is low, or the keyboard takes half of it, the block scrolls by itself and leaves the content some room.
 * Without a content it does only that.
 */
@Directive({
  host: { style: 'max-height: calc(100vh - 160px); overflow: hidden auto; scrollbar-width: none' },
})
export abstract class FoldingHeader implements OnInit {
  private readonly block = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private folding?: Animation;

  readonly myScrollVanish = input.required<IonContent | undefined>();

  /** Pixels that one scroll movement may go down before the block folds. */
  protected readonly triggerDistance: number = 50;
  protected readonly hidden = signal(false);

  async ngOnInit(): Promise<void> {
    const content = await this.myScrollVanish()?.getScrollElement();
    if (!content) return;
    let { scrollTop: top } = content;
    let start = top;
    let lastTime = 0;

    fromEvent(content, 'scroll')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ timeStamp }) => {
        // A page that has just been left counts as scrolled to its top.
        if (!content.clientHeight) return;
        const hasRested = timeStamp - lastTime > 120;
        if (hasRested) start = top;
        top = content.scrollTop;
        lastTime = timeStamp;

        if (this.hidden()) {
          if (top <= 0) this.show();
        } else if (top - start > this.triggerDistance && this.folds() && this.leavesScrolling(content)) {
          this.hide();
        }
      });
  }

  protected folds(): boolean {
    return true;
  }

  /** Without the block, a short content may fit and jump to its top, which would bring the block back at once. */
  private leavesScrolling({ scrollHeight, clientHeight }: HTMLElement): boolean {
    return scrollHeight - clientHeight > this.block.offsetHeight;
  }

  private hide(): void {
    this.hidden.set(true);
    // Still unfolding: the block has not its full height to start from.
    if (this.folding?.playState === 'running') return this.folding.reverse();
    this.folding = this.block.animate(
      [
        { height: `${this.block.offsetHeight}px` },
        { height: 0, minHeight: 0, padding: 0, opacity: 0, visibility: 'hidden' },
      ],
      { duration: 300, fill: 'forwards' },
    );
  }

  private show(): void {
    this.hidden.set(false);
    this.folding?.reverse();
  }
}
