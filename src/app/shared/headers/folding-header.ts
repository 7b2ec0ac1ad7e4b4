import { DestroyRef, Directive, ElementRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { fromEvent } from 'rxjs';

/**
 * How close to the top the block appears again, in pixels. A screen reader scrolls only until the first entry is visible.
 */
const topDistance = 8;

/**
 * Hides a block above a page's content when the content is scrolled down, and shows it again at the top. On a low
 * screen, or with the keyboard open, the block itself can scroll, so that the content keeps some space. If
 * `myScrollVanish` is undefined, the block never hides.
 */
@Directive({
  host: {
    style:
      'max-height: calc(100vh - var(--keyboard-height, 0px) - 160px); overflow: hidden auto; scrollbar-width: none',
  },
})
export abstract class FoldingHeader implements OnInit {
  private readonly block = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private folding?: Animation;

  readonly myScrollVanish = input.required<IonContent | undefined>();

  /** How many pixels one scroll movement may go down before the block is hidden. */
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
        // A hidden page reports that it is scrolled to the top.
        if (!content.clientHeight) return;
        const hasRested = timeStamp - lastTime > 120;
        if (hasRested) start = top;
        // Negative while an iPhone's page bounces after a pull. The way back to 0 is no scrolling down.
        top = Math.max(0, content.scrollTop);
        lastTime = timeStamp;

        if (this.hidden()) {
          if (top <= topDistance) this.show();
        } else if (top - start > this.triggerDistance && this.folds() && this.leavesScrolling(content)) {
          this.hide();
        }
      });
  }

  protected folds(): boolean {
    return true;
  }

  /** Without the block, short content may nearly fit on the screen and move up, which would show the block again. */
  private leavesScrolling({ scrollHeight, clientHeight }: HTMLElement): boolean {
    return scrollHeight - clientHeight > this.block.offsetHeight + topDistance;
  }

  private hide(): void {
    this.hidden.set(true);
    // The block is still unfolding, so it doesn't have its full height yet.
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
