import { Directive, effect, ElementRef, input } from '@angular/core';
import { FoldingHeader } from './folding-header';

/**
 * Hides the picture of a view while the content is scrolled down, and shows the last element of the title bar instead,
 * which has the record's name. The template must render that element inert and with an opacity of 0.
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
