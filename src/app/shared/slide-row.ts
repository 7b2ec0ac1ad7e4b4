import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';

/**
 * Entries side by side to swipe through. They keep their own width, as cards do; or each fills the row as a page,
 * with dots below that tell and change the page.
 */
@Component({
  selector: 'app-slide-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The entries belong to the page around, and its styles do not know how they lie here.
  encapsulation: ViewEncapsulation.None,
  template: `
    <div #row class="slides" [class.pages]="pages()"><ng-content /></div>
    @if (pages() > 1) {
      <div class="dots">
        @for (page of numbers(); track page) {
          <button
            type="button"
            [attr.aria-label]="page + 1 + '/' + pages()"
            [attr.aria-current]="page === current()"
            (click)="show(page)"
          ></button>
        }
      </div>
    }
  `,
  styleUrl: './slide-row.css',
})
export class SlideRow {
  /** The number of entries, where each of them is a page. */
  readonly pages = input(0);

  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  protected readonly numbers = computed(() => Array.from({ length: this.pages() }, (_, page) => page));
  protected readonly current = signal(0);

  constructor() {
    // A listener of the template would redraw the page around with every step of the scrolling.
    afterNextRender(() => {
      const row = this.row().nativeElement;
      const update = () => this.current.set(Math.round((row.scrollLeft / row.scrollWidth) * this.pages()));
      row.addEventListener('scroll', update, { passive: true });
    });
  }

  protected show(page: number): void {
    const row = this.row().nativeElement;
    row.scrollTo({ left: (page / this.pages()) * row.scrollWidth });
  }
}
