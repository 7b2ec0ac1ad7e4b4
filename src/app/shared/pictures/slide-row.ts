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
 * A row of entries to swipe through. They keep their own width, like cards. With `pages`, each entry fills the row, and
 * dots below show and change the current one.
 */
@Component({
  selector: 'app-slide-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Scoped styles would not apply to the entries, which are projected.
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
  /** The number of entries, if each of them fills the row. */
  readonly pages = input(0);

  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  protected readonly numbers = computed(() => Array.from({ length: this.pages() }, (_, page) => page));
  protected readonly current = signal(0);

  constructor() {
    // A listener in the template would check the surrounding page for changes at every scroll event.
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
