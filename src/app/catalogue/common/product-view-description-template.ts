import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';

/** In lines of text. */
const maxHeight = 2.5;

/** The description of a record. Long texts are cut until the user taps "Read more"; later records then open uncut. */
@Component({
  selector: 'app-product-view-description',
  imports: [IonButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let isShort = isLong() && !viewMoreDescription();
    <div [style.max-height.lh]="isShort ? maxHeight : null" [class.cut]="isShort && isCut()">
      <p #whole>{{ text() || ('COMUN_NO_DESCRIPTION' | translate) }}</p>
    </div>
    @if (isLong() && isCut()) {
      <ion-button
        fill="clear"
        size="small"
        [attr.aria-expanded]="viewMoreDescription()"
        (click)="viewMoreDescription.set(!viewMoreDescription())"
      >
        {{ (viewMoreDescription() ? 'COMUN_READ_LESS' : 'COMUN_READ_MORE') | translate }}
      </ion-button>
    }
  `,
  styles: `
    div {
      max-height: max-content;
      overflow: hidden;
      line-height: 1.5;
      interpolate-size: allow-keywords;
      transition: max-height 0.8s;
    }

    p {
      margin: 0;
      text-align: justify;
      hyphens: auto;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    .cut {
      mask: linear-gradient(black 50%, transparent);
    }

    ion-button {
      display: block;
      width: fit-content;
      height: 44px;
      margin: 0 0 0 auto;
    }
  `,
})
export class ProductViewDescriptionTemplate {
  readonly text = input.required<string | false>();
  readonly shortens = input.required<boolean>();

  protected readonly isLong = computed(() => this.shortens() && (this.text() || '').length > 50);
  protected readonly viewMoreDescription = signal(false);

  protected readonly maxHeight = maxHeight;
  private readonly whole = viewChild.required<ElementRef<HTMLElement>>('whole');
  /** The text needs more lines than the cut box has. Depends on the page width and the font size. */
  protected readonly isCut = signal(false);

  constructor() {
    effect((onCleanup) => {
      const whole = this.whole().nativeElement;
      const observer = new ResizeObserver(() => {
        const height = whole.offsetHeight;
        // On a hidden page, all heights are 0.
        if (height) this.isCut.set(height > maxHeight * parseFloat(getComputedStyle(whole).lineHeight));
      });
      observer.observe(whole);
      onCleanup(() => observer.disconnect());
    });
  }
}
