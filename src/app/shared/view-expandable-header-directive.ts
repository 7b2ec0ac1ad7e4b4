import { Directive, effect, ElementRef, input } from '@angular/core';
import { FoldingHeader } from './folding-header';

/**
 * Folds the picture of a view away. The last element of the title bar, to be drawn inert and with an opacity of 0, names
 * the record meanwhile.
 */
@Directive({ selector: '[myExpandableHeader]' })
export class ViewExpandableHeaderDirective extends FoldingHeader {
  readonly myTitle = input.required<ElementRef<HTMLElement>>();

  constructor() {
    super();
    effect(() => {
      const title = this.myTitle().nativeElement.lastElementChild as HTMLElement;
      title.style.opacity = this.hidden() ? '' : '0';
      title.inert = !this.hidden();
    });
  }
}
